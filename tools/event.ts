import { familyNames } from '../backend/site/monitoring/families';
import { findRunning } from './running';

const kind = familyNames.find((name) => name === process.argv[3]);
if (!kind) {
  console.error(`npm run event -- ${familyNames.join(' | ')}`);
  process.exit(1);
}
const backend = await findRunning();
const { title, place } = await backend.raise(kind, 30);
console.log(`${title}: ${place}`);
