import { Injectable } from '@angular/core';
import { MINUTE } from './minutes-to-go';

/** The starts that pages tell right now, each by a timer of its own: the header above need not repeat them. */
@Injectable({ providedIn: 'root' })
export class StartsInSight {
  private readonly starts = new Map<object, number>();

  /** A timer without a start tells none, or has left the window. */
  set(timer: object, start?: Date): void {
    if (start) this.starts.set(timer, minuteOf(start));
    else this.starts.delete(timer);
  }

  has(start: Date): boolean {
    return [...this.starts.values()].includes(minuteOf(start));
  }
}

const minuteOf = (time: Date) => Math.floor(time.getTime() / MINUTE);
