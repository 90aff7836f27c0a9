/**
 * The id of a row in the user's file. Two devices of one account write while they cannot see each
 * other, so ids counted up on each would collide and one user edit would overwrite another. An id
 * made from what the row is about is the same on both devices for the same thing, and different for
 * different things: `rowIdOf('HorsePreferences', raceId, horseId)`.
 *
 * 48 bits leave room above for numbers that SQLite counts on, within what JavaScript keeps exact.
 */
export function rowIdOf(table: string, ...naturalKey: readonly (string | number)[]): number {
  let high = 0xdeadbeef;
  let low = 0x41c6ce57;
  for (const char of [table, ...naturalKey].join('\u001f')) {
    const code = char.codePointAt(0) ?? 0;
    high = Math.imul(high ^ code, 2654435761);
    low = Math.imul(low ^ code, 1597334677);
  }
  high = Math.imul(high ^ (high >>> 16), 2246822507) ^ Math.imul(low ^ (low >>> 13), 3266489909);
  low = Math.imul(low ^ (low >>> 16), 2246822507) ^ Math.imul(high ^ (high >>> 13), 3266489909);
  return (high & 0xffff) * 4294967296 + (low >>> 0) + 1;
}
