import { type ClientEvent } from '#protocol/commands';
import { LIMITS } from '../limits';

/** The event in a text that should hold { clientEvent: { command, reqId, … } }, or nothing. */
export function parseEvent(text: string): ClientEvent | undefined {
  if (isLaborious(text)) return undefined;
  try {
    const event = (JSON.parse(text) as { clientEvent?: ClientEvent } | null)?.clientEvent;
    return isRecord(event) && Number.isInteger(event.command) && typeof event.reqId === 'number'
      ? event
      : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Long texts are read in no time, but each bracket and comma outside of them is a value to make: a message of nothing
 * else would hold up everybody for ten seconds.
 */
function isLaborious(json: string): boolean {
  let structure = 0;
  for (let at = 0; at < json.length;) {
    const quote = json.indexOf('"', at);
    if (quote < 0) return structure + json.length - at > LIMITS.structure;
    structure += quote - at;
    if (structure > LIMITS.structure) return true;
    at = endOfText(json, quote + 1);
  }
  return false;
}

function endOfText(json: string, start: number): number {
  for (let at = start; ;) {
    const quote = json.indexOf('"', at);
    if (quote < 0) return json.length;
    let first = quote;
    while (json[first - 1] === '\\') first--;
    // An odd number of them belongs to the quote.
    if ((quote - first) % 2 === 0) return quote + 1;
    at = quote + 1;
  }
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
