import { inject } from 'vitest';
import { askServer } from '../../server/control/control-door';

/** What `npm run control -- …` does, on the server of the journeys: `await control('notice', 'Hello')`. */
export async function control<Result>(...request: string[]): Promise<Result> {
  const answer = await askServer(inject('dataDir'), ...request);
  if (!answer?.done) throw new Error(answer?.error ?? 'The server does not answer.');
  return answer.result as Result;
}
