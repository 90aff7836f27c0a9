import { Injectable } from '@angular/core';
import { type BoardRace, nextRaceOf } from './board/board-column';

/** From the first of these races up to the one before `to`. */
export interface RaceWindow {
  from: number;
  to: number;
}

/** As many columns as a phone has room for with all that the detailed form tells. */
const FIRST = 5;
const LAST = 6;

/** The first five races and then the last six, or seven of twelve: none is left out. */
export function windowsOf(count: number): RaceWindow[] {
  if (count <= LAST) return [{ from: 0, to: count }];
  return [
    { from: 0, to: FIRST },
    { from: Math.min(FIRST, count - LAST), to: count },
  ];
}

/** The races that the board has columns for: all of them, or one window after the other. */
@Injectable()
export class RacesInView {
  /** The same list as long as nothing changes: the table works out its cells from it. */
  columns: readonly BoardRace[] = [];
  now: RaceWindow = { from: 0, to: 0 };
  /** The one to bet on next, in whichever window. */
  next?: BoardRace;
  /** The window that a tap leads to. */
  other?: RaceWindow;

  private races: readonly BoardRace[] = [];
  private isSecond = false;

  turn(): void {
    this.isSecond = !this.isSecond;
  }

  follow(races: readonly BoardRace[], isInWindows: boolean): void {
    this.next = nextRaceOf(races);
    // A meeting begins where one can still bet.
    if (races[0]?.RaceID !== this.races[0]?.RaceID) this.isSecond = races.indexOf(this.next!) >= FIRST;
    const windows = isInWindows ? windowsOf(races.length) : [{ from: 0, to: races.length }];
    const now = (this.isSecond && windows[1]) || windows[0]!;
    this.other = windows.find((window) => window !== now);
    if (races === this.races && now.from === this.now.from && now.to === this.now.to) return;
    this.races = races;
    this.now = now;
    this.columns = races.slice(now.from, now.to);
  }
}
