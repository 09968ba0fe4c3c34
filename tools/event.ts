/*
 * Raises an event of the kind given on the command line in the running backend and prints its
 * title and place.
 */
import { familyNames } from '../backend/site/monitoring/families';
import { findRunningBackend } from './running';

const kind = familyNames.find((name) => name === process.argv[3]);
if (!kind) {
  console.error(`npm run event -- ${familyNames.join(' | ')} [DELAY]\nDELAY slows down all responses of the backend, in ms.`);
  process.exit(1);
}
const backend = await findRunningBackend();
/**
 * A missing or non-numeric delay gives NaN and thus 0.
 */
const { title, place } = await backend.raise(kind, 30, Number(process.argv[4]) || 0);
console.log(`${title}: ${place}`);
