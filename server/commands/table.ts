import { CODES, type CodeName } from '#protocol/commands';
import { articles } from './articles';
import { comments } from './comments';
import { counts } from './counts';
import { type CommandHandlers, type Handler } from './handler';
import { profile } from './profile';
import { raceDay } from './race-day';
import { recordings } from './recordings';
import { sync } from './sync';
import { userRecords } from './user-records';

/** Every command of the server by its request code, whichever door it comes through; `more` joins the topics here. */
export function commandTable(more: CommandHandlers): ReadonlyMap<number, Handler> {
  const topics = [sync, userRecords, raceDay, articles, comments, profile, recordings, counts, more];
  const handlers = new Map<number, Handler>();
  for (const [name, handler] of topics.flatMap((topic) => Object.entries(topic))) {
    const code = CODES[name as CodeName];
    if (handlers.has(code)) throw new Error(`${name} is answered twice`);
    handlers.set(code, handler);
  }
  return handlers;
}
