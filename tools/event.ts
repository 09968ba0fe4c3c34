import { familyNames } from '../backend/site/monitoring/families';
import { BackendControl } from '../e2e/support/backend';

const kind = familyNames.find((name) => name === process.argv[3]);
if (!kind) {
  console.error(`npm run event -- ${familyNames.join(' | ')}\nFor slow replies meanwhile, add how many milliseconds they take.`);
  process.exit(1);
}
const backend = new BackendControl(`http://localhost:${process.env.BACKEND_PORT ?? 8100}`);
const { title, place } = await backend.raise(kind, 30, Number(process.argv[4]) || 0);
console.log(`${title}: ${place}`);
