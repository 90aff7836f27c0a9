import { inject, Injectable } from '@angular/core';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { FavColor, HORSE_FAV_TYPE } from '#app/util/enums/index';
import { DbProvider } from '#app/providers/data/db';
import {
  type HorsePreference,
  type RunnerKey,
} from '#app/providers/data/user-data/queries/horse-preferences';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';

/** Quick taps count as one change: every screen that hears of it reads its rows and statistics again. */
const ANNOUNCE_AFTER = 400;

/** How a row names the user's mark: in two ways, of which one will do. */
export interface MarkFields {
  FavType?: HORSE_FAV_TYPE;
  favColor?: number;
  Type?: HORSE_FAV_TYPE;
  Color?: number;
}

/** A view's own row of a horse that can be marked. */
export interface MarkedHorse extends RunnerKey, MarkFields {}

/** How the log names the upload after the hide action, on a favourite and on any other horse. */
export type HideTags = readonly [unmarkTag?: string, hideTag?: string];

/** What the marks of several horses have in common. */
export interface MarkSummary extends MarkFields {
  HorseID?: undefined;
}

/** How the log names the upload after a mark when its caller has no name of its own. */
const UPLOAD_TAG = 'horseMarks';

interface Mark {
  type: HORSE_FAV_TYPE;
  color: number;
}

interface AskedMark extends Mark {
  /** Later than every reading that can't have found it in the file. */
  storedAt: number;
}

/**
 * The one road by which a horse gets its colour or is hidden, whatever control was tapped. Screens give it their own
 * row of the horse and need do nothing else: the row shows the new mark at once, the store follows in the order of
 * the taps, the change goes to the server, and "dataChanged:horse" tells all the others.
 */
@Injectable({ providedIn: 'root' })
export class HorseMarksProvider {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly notice = inject(BriefNotice);
  private readonly features = inject(UsedFeatures);

  private storing: Promise<void> = Promise.resolve();
  /** The last thing that the user asked for, by horse. */
  private readonly asked = new Map<string, AskedMark>();
  /** Counts readings and stores. */
  private moment = 0;
  private announcement?: ReturnType<typeof setTimeout>;

  /**
   * Marks one horse, or several alike. Resolves with the stored marks of the (first) horse's race. When the store
   * fails, the rows get back what is stored, the user is told, and the promise rejects. With null for a tag, the
   * change waits for the upload that follows by itself.
   */
  async set(
    horses: readonly MarkedHorse[],
    type: HORSE_FAV_TYPE,
    color: number,
    uploadTag: string | null = UPLOAD_TAG,
  ): Promise<HorsePreference[]> {
    const asked: AskedMark = { type, color, storedAt: Infinity };
    const former = new Map(horses.map((horse) => [horse, markOf(horse)]));
    for (const horse of horses) {
      this.asked.set(keyOf(horse), asked);
      show(horse, { type, color });
    }
    const runners = horses.map(({ RaceID, HorseID }) => ({ RaceID, HorseID }));
    const store = this.storing.then(() => this.db.storeHorsePreferences(runners, type, color));
    this.storing = store.catch(() => {});
    try {
      await store;
      asked.storedAt = ++this.moment;
    } catch (error) {
      // A later tap on the same horse has its own say.
      const last = horses.filter((horse) => this.asked.get(keyOf(horse)) === asked);
      for (const horse of last) this.asked.delete(keyOf(horse));
      await Promise.all(last.map((horse) => this.putBack(horse, former.get(horse)!)));
      void this.notice.say('markNotStored');
      throw error;
    }
    this.announce();
    if (uploadTag !== null) void this.db.updateClientDb2Server(uploadTag);
    return this.db.getEntryHorsePreferences(horses[0]!.RaceID);
  }

  /**
   * For screens that read their rows anew: call it before, and what it returns after. Marks that reached the file too
   * late for the reading are put onto the rows: else the old mark came back, and the next swipe answered to that one.
   */
  startReading(): (horses: readonly MarkedHorse[]) => void {
    const begun = ++this.moment;
    return (horses) => {
      for (const horse of horses) {
        const asked = this.asked.get(keyOf(horse));
        if (asked && asked.storedAt > begun) show(horse, asked);
      }
      // Also marks that were made on another device.
      if (horses.some((horse) => markOf(horse).type !== HORSE_FAV_TYPE.NORMAL)) this.features.note('marks');
    };
  }

  /** The favourite action of a row: yellow, then the other colours in turn. A hidden horse comes back without one. */
  nextColor(
    horse: MarkedHorse,
    unhideTag?: string,
    colorTag: string | null = UPLOAD_TAG,
  ): Promise<HorsePreference[]> {
    const { type, color } = markOf(horse);
    if (type === HORSE_FAV_TYPE.HIDE) return this.set([horse], HORSE_FAV_TYPE.NORMAL, -1, unhideTag);
    const isLast = type !== HORSE_FAV_TYPE.FAV || color >= FavColor.Purple;
    const next = isLast ? FavColor.Yellow : color + 1;
    const shown = next === FavColor.Last ? FavColor.Orange : next;
    return this.set([horse], HORSE_FAV_TYPE.FAV, shown, colorTag);
  }

  /** The hide action of a row: a favourite loses its colour, any other horse is hidden. */
  hide(horse: MarkedHorse, [unmarkTag, hideTag]: HideTags = []): Promise<HorsePreference[]> {
    const isFavourite = markOf(horse).type === HORSE_FAV_TYPE.FAV;
    return isFavourite
      ? this.set([horse], HORSE_FAV_TYPE.NORMAL, -1, unmarkTag)
      : this.set([horse], HORSE_FAV_TYPE.HIDE, -1, hideTag);
  }

  /** The user's own order of a race's horses. Rejects, after the user was told, when it cannot be stored. */
  async setOrder(horses: readonly RunnerKey[]): Promise<void> {
    const store = this.storing.then(() => this.db.storeHorseOrder(horses));
    this.storing = store.catch(() => {});
    try {
      await store;
    } catch (error) {
      void this.notice.say('markNotStored');
      throw error;
    }
    this.announce();
  }

  private announce(): void {
    clearTimeout(this.announcement);
    this.announcement = setTimeout(() => this.events.publish('dataChanged:horse'), ANNOUNCE_AFTER);
  }

  /** Earlier taps may have been stored and a caller may have changed the row itself, so the file has the last word. */
  private async putBack(horse: MarkedHorse, former: Mark): Promise<void> {
    const stored = await this.db.getEntryHorsePreferences(horse.RaceID).catch(() => null);
    const mark = stored?.find(({ HorseID }) => String(HorseID) === String(horse.HorseID));
    const unmarked = { type: HORSE_FAV_TYPE.NORMAL, color: -1 };
    show(horse, mark ? { type: mark.Type, color: mark.Color } : stored ? unmarked : former);
  }
}

const keyOf = ({ RaceID, HorseID }: RunnerKey) => `${RaceID}/${HorseID}`;

/** What a row says of its horse. Only a favourite has a colour, whatever else the row holds. */
export function markOf(horse: MarkFields): Mark {
  const type = horse.FavType ?? horse.Type ?? HORSE_FAV_TYPE.NORMAL;
  const color = type === HORSE_FAV_TYPE.FAV ? (horse.favColor ?? horse.Color ?? -1) : -1;
  return { type, color };
}

/** The mark that all of them have; none as soon as one differs. */
export function summaryOf(horses: readonly MarkFields[]): MarkSummary {
  const [first, ...others] = horses.map(markOf);
  const isCommon = !!first && others.every(({ type, color }) => type === first.type && color === first.color);
  return isCommon
    ? { FavType: first.type, favColor: first.color }
    : { FavType: HORSE_FAV_TYPE.NORMAL, favColor: -1 };
}

/** Rows name their mark in two ways; both must say the same. */
function show(horse: MarkFields, { type, color }: Mark): void {
  const shown = type === HORSE_FAV_TYPE.FAV ? color : -1;
  Object.assign(horse, { FavType: type, Type: type, favColor: shown, Color: shown });
}
