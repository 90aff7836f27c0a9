import { type OverseasFormRecord } from '#app/model/overseas-record';
import { escapeMarkup } from '#app/util/markup';
import { Constants } from '#app/util/constants';

/** Finishers in their order, as `first-three` shows them: names as markup, and whether each shared its place. */
export interface Finishers {
  names: string[];
  areLevel: boolean[];
}

/** The first three abroad with their countries. The horse itself ran under another name there. */
export function finishersOf(race: OverseasFormRecord): Finishers {
  const { DeadheatPlace: shared } = race;
  const finishers = [
    { name: race.Finisher1Name, country: race.Finisher1Country, isLevel: shared === 1 },
    { name: race.Finisher2Name, country: race.Finisher2Country, isLevel: shared === 1 || shared === 2 },
    { name: race.Finisher3Name, country: race.Finisher3Country, isLevel: shared === 2 },
  ].filter(({ name }) => name && name !== 'null');
  return {
    names: finishers.map(({ name, country }) =>
      name === race.FormerName
        ? Constants.CHAR_TRIANGLE
        : escapeMarkup(`${name}${country ? ` (${country})` : ''}`),
    ),
    areLevel: finishers.map(({ isLevel }) => isLevel),
  };
}

const FILM = /\.(mp4|m4v|webm|m3u8)$|youtube/i;

/** Whether an address is that of a film; else it is a page about the race. */
export const isFilm = (address: string): boolean => FILM.test(address);
