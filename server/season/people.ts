/*
 * Writes the rows for jockeys, trainers, the people behind each syndicate and the horses. Names go
 * through `messages`, and the rows store what it returns. Jockeys and trainers are numbered by
 * their place in the word lists, counted from 1, and a horse's `trainer` index gets the same plus
 * one, so reordering the trainers would give horses other trainers. The horses' varied details
 * come partly from a random source forked by horse ID and partly from remainders of the horse,
 * sire and owner numbers.
 */
import { RACING_TABLES } from '#protocol/schema/index';
import { retiredOn, type Horse } from './horses';
import { silks } from './pictures/silks';
import type { Random } from './random';
import type { FileWriter, Messages } from './writer';
import { JOCKEYS, OWNERS, type Person, SUSPENDED, SYNDICATES, TRAINERS } from './words/people';
import { COLOURS, COUNTRIES, COUNTRIES_SHORT } from './words/races';

/** Every eighth owner is a syndicate. */
const ownerName = (owner: number) =>
  owner % 8 === 0 ? SYNDICATES[(owner / 8) % SYNDICATES.length] : OWNERS[owner % OWNERS.length];

/** Jockeys, trainers and owners. */
export function writePeople(writer: FileWriter, messages: Messages): void {
  // The suspended ones go last, so adding one there leaves the IDs of `JOCKEYS` as they are. Short
  // names are compared over the joined list.
  const jockeys = [...JOCKEYS, ...SUSPENDED];
  jockeys.forEach(({ chinese, english, short }, i) =>
    writer.insert(RACING_TABLES.Jockey, {
      ID: i + 1,
      JockeyNameMsgID: messages.id([chinese, english]),
      JockeyNameAbbrMsgID: messages.id([short, shortName(english, jockeys)]),
    }),
  );
  TRAINERS.forEach(({ chinese, english, short }, i) =>
    writer.insert(RACING_TABLES.Trainer, {
      ID: i + 1,
      TrainerNameMsgID: messages.id([chinese, english]),
      TrainerNameAbbrMsgID: messages.id([short, shortName(english, TRAINERS)]),
    }),
  );
  SYNDICATES.forEach((name, i) => {
    // Each syndicate starts 11 names further on. Both roles together use at most 3 + 8 = 11 names,
    // so neighbours share nobody until the list wraps. Syndicate 2 takes 22 to 24 for role 0 and
    // 25 to 30 for role 1, each modulo the length of `OWNERS`.
    const people = (role: number, count: number, from: number) =>
      Array.from({ length: count }, (_, seq) =>
        writer.insert(RACING_TABLES.OwnerPerson, {
          OwnerNameMsgID: messages.id(name),
          Role: role,
          Seq: seq,
          NameMsgID: messages.id(OWNERS[(i * 11 + from + seq) % OWNERS.length]),
        }),
      );
    people(0, 3, 0);
    people(1, 4 + (i % 5), 3);
  });
}

export function writeHorses(
  all: Random,
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  today: string,
): void {
  const overseasInfo = messages.id([
    '來港前曾於<b>海外</b>出賽，資料由馬主提供。',
    'Raced <b>overseas</b> before import; as told by the owner.',
  ]);
  for (const horse of horses) {
    const { id, sire, owner, importType } = horse;
    const random = all.fork(id);
    const price = random.int(3, 60) * 20_000;
    // A best trip of 1400 gives 1200 here, and so a pedigree range of 1200 to 1600.
    const low = horse.bestTrip <= 1200 ? 1000 : horse.bestTrip <= 1600 ? 1200 : 1600;
    // A price of -1 stands where the horse has none of that kind. The sibling minimum is at most
    // 1400 and the maximum at least 1400, so the two cannot cross; either can be null on its own.
    // `importType` has to be 1, 2 or 3 to find its code.
    writer.insert(RACING_TABLES.Horse, {
      ID: id,
      Code: horse.code,
      HorseNameMsgID: messages.id(horse.name),
      DateOfBirth: `${horse.born} 00:00:00`,
      Sex: horse.sex,
      HorseColourMsgID: messages.id(COLOURS[random.weighted([[0, 10], [1, 5], [2, 3], [3, 3], [4, 2], [5, 0.5]])]), // prettier-ignore
      CountryOfOriginMsgID: messages.id(COUNTRIES[horse.country]),
      CountryOfOriginAbbvMsgID: messages.id(COUNTRIES_SHORT[horse.country]),
      ImportType: ['PP', 'PPG', 'ISG'][importType - 1],
      // One owner has not registered colours yet.
      RaceColour: owner === 7 ? null : silks(owner),
      HorseRating: horse.rating,
      LowestRating: horse.lowest,
      HighestRating: horse.highest,
      Retired: retiredOn(horse, today),
      TrainerID: horse.trainer + 1,
      SireID: sire,
      DamID: horse.dam,
      PedigreeMinDistance: id % 11 === 0 ? null : low,
      PedigreeMaxDistance: id % 11 === 0 ? null : low + 400,
      PedigreeGrowthRaw: id % 5,
      PedigreeTrackAffnity: horse.likes[2] > 2 ? 'allWeatherFull' : 'turfFull',
      SiblingBestDistanceMin: sire % 7 === 0 ? null : 1000 + (sire % 3) * 200,
      SiblingBestDistanceMax: sire % 5 === 0 ? null : 1400 + (sire % 4) * 200,
      SiblingBestDistanceWinnerPercent: 20 + (sire % 45),
      YearlingPrice: id % 3 === 0 ? price : -1,
      TwoYearOldPrice: id % 7 === 0 ? price * 2 : -1,
      AuctionPrice: importType === 3 ? price * 4 : -1,
      OwnerNameMsgID: messages.id(ownerName(owner)),
      OverseasInfoMsgID: importType === 1 ? overseasInfo : null,
    });
  }
}

/** The surname, which can be two words; with initials where a colleague has the same. */
function shortName(english: string, colleagues: readonly Person[]): string {
  const surname = surnameOf(english);
  // The person is among the colleagues too, so one match is normal and only a second one means a
  // shared surname.
  const isShared = colleagues.filter((one) => surnameOf(one.english) === surname).length > 1;
  return isShared ? english : surname;
}

/**
 * Strips leading single capitals that are each followed by a space: "A B Stone Hill" becomes
 * "Stone Hill".
 */
const surnameOf = (english: string): string => english.replace(/^([A-Z] )+/, '');
