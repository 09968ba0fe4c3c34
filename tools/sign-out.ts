import { BackendControl } from '../e2e/support/backend';

const [loginName] = process.argv.slice(3);
if (!loginName) {
  console.error('npm run sign-out -- NAME');
  process.exit(1);
}
const backend = new BackendControl(`http://localhost:${process.env.BACKEND_PORT ?? 8100}`);
const phones = await backend.signOut(loginName);
console.log(phones ? `${loginName} is signed out` : `${loginName} is not on the live channel`);
