import { ACTIONS } from './actions';
import { askServer } from './control-door';

/** `npm run control -- <what> …`: does something to the local server that runs on DATA_DIR. */
const request = process.argv.slice(2);
if (request.length === 0 || request.includes('--help')) {
  const width = Math.max(...Object.values(ACTIONS).map(({ usage }) => usage.length));
  console.log('npm run control -- …\n');
  for (const { usage, help } of Object.values(ACTIONS)) console.log(`  ${usage.padEnd(width)}  ${help}`);
} else {
  const answer = await askServer(process.env['DATA_DIR'] ?? '.data', ...request);
  if (answer?.done) console.log(answer.result == null ? 'Done.' : JSON.stringify(answer.result, null, 2));
  else {
    console.error(answer?.error ?? 'No server runs on this data folder. Start it with ./start.');
    process.exitCode = 1;
  }
}
