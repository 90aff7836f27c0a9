/** Three races of the sample meeting are over, and the fourth starts in nine minutes. */
export const RACE_NIGHT = Date.parse('2026-01-14T20:41:00+08:00');

/** Runs in each page before the app, and moves its clock by so many milliseconds. */
export function shiftClock(by: number): void {
  window.Date = class extends Date {
    constructor(...parts: []) {
      super(...(parts.length ? parts : ([Date.now()] as unknown as [])));
    }

    static override now(): number {
      return super.now() + by;
    }
  } as DateConstructor;
}
