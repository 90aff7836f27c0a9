import { askServer } from '../../server/control/control-door';
import { dataDir } from './server';

/** What `npm run control -- …` does, on the server of the journeys: `await control('notice', 'Hello')`. */
export async function control<Result>(...request: string[]): Promise<Result> {
  const answer = await askServer(dataDir, ...request);
  if (!answer?.done) throw new Error(answer?.error ?? 'The server does not answer.');
  return answer.result as Result;
}
