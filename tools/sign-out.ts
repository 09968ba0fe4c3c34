/*
 * Signs a user out through the running backend and prints whether that user had a connected app.
 */
import { findRunningBackend } from './running';

const [loginName] = process.argv.slice(3);
if (!loginName) {
  console.error('npm run sign-out -- NAME');
  process.exit(1);
}
const backend = await findRunningBackend();
const phones = await backend.signOut(loginName);
console.log(phones ? `${loginName} is signed out` : `${loginName} has no open app with a live connection`);
