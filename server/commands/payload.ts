/*
 * Reads single fields out of a command's payload and throws a Refusal when one doesn't fit.
 * Undefined and null both count as missing: integer then takes its fallback, if there is one,
 * optionalText gives undefined and text refuses.
 */
import { SERVER_ERRORS } from '#protocol/commands';
import { Refusal, type Payload } from './handler';

/** What the app sends is checked field by field; a field of the wrong kind refuses the whole command. */
export function integer(payload: Payload, field: string, fallback?: number): number {
  const value = payload[field] ?? fallback;
  // A number may come as a string, '12' as 12, but '' stays a string and is refused, since
  // Number('') would be 0.
  const number = typeof value === 'string' && value !== '' ? Number(value) : value;
  if (typeof number !== 'number' || !Number.isSafeInteger(number)) throw invalid();
  return number;
}

export function text(payload: Payload, field: string, maxLength = 200): string {
  const value = optionalText(payload, field, maxLength);
  if (value === undefined) throw invalid();
  return value;
}

export function optionalText(payload: Payload, field: string, maxLength = 200): string | undefined {
  const value = payload[field];
  if (value === undefined || value === null) return undefined;
  if (typeof value !== 'string' || value.length > maxLength) throw invalid();
  return value;
}

export function invalid(): Refusal {
  return new Refusal(SERVER_ERRORS.requestInvalid);
}
