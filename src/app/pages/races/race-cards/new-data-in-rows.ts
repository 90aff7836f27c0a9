import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type LoadedCard } from './runners-and-reserves';

/**
 * Takes over the rows that are on screen, so that whoever holds one sees its news. A row whose texts have changed is
 * exchanged instead: that is how its component learns of it. Either way the odds stay on it.
 */
export function keepRows(card: LoadedCard, shown: LoadedCard): void {
  const rows = [...shown.runners, ...shown.reservedHorseList];
  const known = new Map(rows.map((horse) => [horse.HorseID, horse]));
  const keep = (horse: RaceCardHorse) => {
    const row = known.get(horse.HorseID);
    if (row && textsOf(row) === textsOf(horse)) return Object.assign(row, horse);
    const { Win, WinExtra, Place, PlaceExtra } = row ?? {};
    return Object.assign(horse, { Win, WinExtra, Place, PlaceExtra });
  };
  card.runners = card.runners.map(keep);
  card.reservedHorseList = card.reservedHorseList.map(keep);
}

/** All but what rows show live: the odds and the user's mark. */
function textsOf(horse: RaceCardHorse): string {
  const live = [
    'Win',
    'WinExtra',
    'Place',
    'PlaceExtra',
    'Type',
    'Color',
    'FavType',
    'favColor',
    'UserFavOrder',
  ];
  return JSON.stringify(horse, (key, value: unknown) => (live.includes(key) ? undefined : value));
}
