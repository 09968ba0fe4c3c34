/*
 * Makes a production build and prints the folder it is in.
 */
import { build } from './build';

console.log(`The app is in ${await build('production')}`);
