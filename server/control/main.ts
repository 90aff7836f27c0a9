/*
 * Lists the actions with their help, or passes the words of the command line to the running server
 * and prints its reply. Failures go to the error stream and set the exit code to 1.
 */
import { ACTIONS } from './actions';
import { askServer, findServer } from './control-door';

/** `npm run control -- <what> …`: does something to the local server that runs on DATA_DIR. */
const request = process.argv.slice(2);
if (request.length === 0 || request.includes('--help')) {
  const width = Math.max(...Object.values(ACTIONS).map(({ usage }) => usage.length));
  console.log('npm run control -- …\n');
  for (const { usage, help } of Object.values(ACTIONS)) console.log(`  ${usage.padEnd(width)}  ${help}`);
} else {
  try {
    const dataDir = process.env['DATA_DIR'] ?? '.data';
    // findServer has to come first, since askServer turns every failed request into undefined and
    // could not tell a hanging server from none.
    const answer = (await findServer(dataDir)) && (await askServer(dataDir, ...request));
    if (!answer)
      throw new Error(`No server runs on ${dataDir}. Start it with ./start, or name its DATA_DIR.`);
    if (!answer.done) throw new Error(answer.error);
    const result = answer.result ?? 'Done.';
    console.log(typeof result === 'string' ? result : JSON.stringify(result, null, 2));
  } catch (error) {
    console.error((error as Error).message);
    process.exitCode = 1;
  }
}
