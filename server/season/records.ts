import { RACING_TABLES } from '#protocol/schema/index';
import { addDays } from './clock';
import type { Horse } from './horses';
import type { Random } from './random';
import { CLIP } from './trials';
import type { FileWriter, Messages } from './writer';
import { OWNERS, TRAINERS } from './words/people';
import { INJURIES } from './words/races';

/** Injuries, changes of stable and races abroad. The first horses given get what every screen must show. */
export function writeRecords(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  shown: readonly Horse[],
  today: string,
): void {
  const injure = (horse: Horse, daysAgo: number) =>
    writer.insert(RACING_TABLES.HorseInjury, {
      HorseID: horse.id,
      InjuryDate: `${addDays(today, -daysAgo)} 00:00:00`,
      MsgID: messages.id(random.pick(INJURIES)),
      PassExamDate: daysAgo < 20 ? null : `${addDays(today, -daysAgo + random.int(14, 19))} 00:00:00`,
    });
  const move = (horse: Horse, daysAgo: number) => {
    const from = (horse.trainer + random.int(1, TRAINERS.length - 1)) % TRAINERS.length;
    writer.insert(RACING_TABLES.TrainerChange, {
      HorseID: horse.id,
      ChangeDate: `${addDays(today, -daysAgo)} 00:00:00`,
      FromTrainerID: from + 1,
      ToTrainerID: horse.trainer + 1,
    });
  };

  [12, 0, 1, 999, 1000].forEach((days, i) => injure(shown[i], days));
  injure(shown[0], 230);
  move(shown[0], 31);
  abroad(random, writer, shown[0], 3);
  for (const horse of horses) {
    if (shown.slice(0, 8).includes(horse)) continue;
    if (random.chance(0.12)) injure(horse, random.int(20, 700));
    if (random.chance(0.06)) move(horse, random.int(20, 500));
    if (horse.importType === 1 && random.chance(0.5)) abroad(random, writer, horse, random.int(1, 4));
  }
}

const COUNTRIES = [
  { full: '澳洲', short: '澳', courses: [['柳溪', 'Willow Creek'], ['鹽湖', 'Salt Lake Park']], currency: 'AUD', rate: 5.1 }, // prettier-ignore
  { full: '紐西蘭', short: '紐', courses: [['長白雲', 'Long Cloud'], ['蕨谷', 'Fern Valley']], currency: 'NZD', rate: 4.7 }, // prettier-ignore
  { full: '愛爾蘭', short: '愛', courses: [['泥炭原', 'Peat Moor'], ['石牆鎮', 'Drystone']], currency: 'EUR', rate: 8.4 }, // prettier-ignore
  { full: '英國', short: '英', courses: [['白堊崗', 'Chalk Down'], ['磨坊草地', 'Mill Meadow']], currency: 'GBP', rate: 9.9 }, // prettier-ignore
  { full: '法國', short: '法', courses: [['榛林', 'Bois du Noisetier']], currency: 'EUR', rate: 8.4 },
  { full: '美國', short: '美', courses: [['棉白楊', 'Cottonwood Flats']], currency: 'USD', rate: 7.8 },
  { full: '日本', short: '日', courses: [['鷺沼', 'Heron Marsh']], currency: 'JPY', rate: 0.05 },
];
const RIDERS = ['T. Ashdown', 'M. Corvale', 'J. Pellow', 'S. Marchbank', 'K. Dunmore'];
const RIVALS = [
  'Harbour Quill',
  'Copper Thimble',
  'Late Postcard',
  'Velvet Anchor',
  'Northern Teacake',
  'Plum Orchard',
];

/** All of them lie before the horse came to Hong Kong. */
function abroad(random: Random, writer: FileWriter, horse: Horse, races: number): void {
  const { full, short, courses, currency, rate } = COUNTRIES[horse.country];
  const formerName = `${random.pick(RIVALS).split(' ')[0]} ${random.pick(['Lantern', 'Bramble', 'Notebook', 'Sparrow', 'Marble'])}`;
  for (let i = 0; i < races; i++) {
    const [course, courseEnglish] = random.pick(courses);
    const field = random.int(8, 16);
    const place = Math.min(field, 1 + Math.floor(random.next() ** 2 * field));
    const metres = random.pick([1000, 1200, 1300, 1400, 1600]);
    const time = Math.round(metres * 5.92 + random.around(60));
    const behind = place === 1 ? 0 : place * 75;
    const prize = random.int(2, 30) * 5000;
    const obtained = place > 5 ? 0 : Math.round(prize * [0.6, 0.2, 0.1, 0.06, 0.04][place - 1]);
    const rivals = random.shuffled(RIVALS).slice(0, 3);
    if (place <= 3) rivals[place - 1] = formerName;
    writer.insert(RACING_TABLES.HorseOverseasDetail, {
      HorseID: horse.id,
      RaceDateTime: `${addDays(horse.arrived, -60 - i * 28)} ${random.int(13, 17)}:10:00`,
      FormerName: formerName,
      FormerTrainer: `${RIDERS[horse.id % RIDERS.length].slice(0, 2)} ${OWNERS[horse.id % OWNERS.length][1].split(' ')[0]}well`,
      FormerCountryID: horse.country + 1,
      FullCountry: full,
      ShortCountry: short,
      RaceCourse: course,
      RaceCourseEN: courseEnglish,
      RaceName: random.pick(['Maiden Plate', 'Benchmark 64', 'Novice Stakes', 'Conditions Race']),
      RaceGroup: i === 0 ? '-' : null,
      RaceDistance: metres,
      TrackCondition: random.pick(['Good', 'Soft', 'Good to Soft', 'Firm']),
      TotalHorses: field,
      Draw: random.int(1, field),
      Weight: random.int(118, 132),
      WeightHandicap: random.int(54, 60),
      Jockey: random.pick(RIDERS),
      HorseGear: null,
      Favourite: place === 1 ? 1 : 0,
      Odds: random.int(18, 240),
      FinishPlace: place,
      DeadheatPlace: i === 1 ? 1 : 0,
      LoseLength: behind,
      FinishTime: time + Math.round(behind * 0.16),
      FirstHorseFinishTime: time,
      Finisher1Name: rivals[0],
      Finisher2Name: rivals[1],
      Finisher3Name: rivals[2],
      Finisher1Country: COUNTRIES[horse.country].short,
      Finisher2Country: COUNTRIES[horse.country].short,
      Finisher3Country: COUNTRIES[horse.country].short,
      RewardCurrency: currency,
      TotalReward: prize,
      RewardObtained: obtained,
      RewardObtainedHkd: Math.round(obtained * rate),
      // A clip, a page, and nothing: the three things that can stand here.
      VideoUrl: [CLIP, '/terms', null][i % 3],
    });
  }
}
