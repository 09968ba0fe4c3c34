/*
 * Makes a production build and then a phone project from it for the platform named on the command
 * line.
 */
import { build } from './build';
import { makePhoneProject } from './phone-project';

const [platform] = process.argv.slice(3);
if (platform !== 'android' && platform !== 'ios') {
  console.error('npm run phone -- android | ios');
  process.exit(1);
}
await build('production');
await makePhoneProject(platform);
console.log(`The project is in ${platform}/. To open it: npx cap open ${platform}`);
process.exit(0);
