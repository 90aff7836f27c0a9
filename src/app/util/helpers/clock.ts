import dayjs from 'dayjs';

const HONG_KONG_OFFSET = 8 * 3_600_000;

let frozen: string | null = null;

/**
 * The present as Hong Kong wall time, in the form in which race times are stored. Stored times carry no zone,
 * and a user may stand anywhere, so they are compared with this and never with the device's own clock.
 */
export function raceNow(): string {
  // Screens ask many times a second.
  return frozen ?? new Date(Date.now() + HONG_KONG_OFFSET).toISOString().slice(0, 19).replace('T', ' ');
}

/** The day in Hong Kong, "YYYY-MM-DD". */
export function raceToday(): string {
  return raceNow().slice(0, 10);
}

/** The present as a date like those that `createDateFromString` reads: its local fields show Hong Kong's time. */
export function raceNowDate(): Date {
  return frozen === null ? toRaceDate(Date.now()) : dayjs(frozen).toDate();
}

/** An instant, such as the server's time of an odds move, as a date whose local fields show Hong Kong's time. */
export function toRaceDate(instant: number | Date): Date {
  const there = new Date(Number(instant) + HONG_KONG_OFFSET);
  return new Date(
    there.getUTCFullYear(),
    there.getUTCMonth(),
    there.getUTCDate(),
    there.getUTCHours(),
    there.getUTCMinutes(),
    there.getUTCSeconds(),
    there.getUTCMilliseconds(),
  );
}

/** The present as an instant: to write down and to compare with other instants, never with the time of a race. */
export function instantNow(): Date {
  return new Date();
}

/** Whether the device's own clock shows another time than Hong Kong's. */
export function isAbroad(): boolean {
  return new Date().getTimezoneOffset() * -60_000 !== HONG_KONG_OFFSET;
}

/** Stops the clock at a stored time; without one it runs again. For tests. */
export function setRaceNow(storedTime: string | null = null): void {
  frozen = storedTime;
}
