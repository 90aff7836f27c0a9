/*
 * Waits for one run of `startWithoutNetwork` and prints what it gives back.
 */
import { startWithoutNetwork } from './start';
console.log(await startWithoutNetwork());
