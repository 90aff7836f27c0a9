import { RACING_TABLES } from '#protocol/schema/index';
import { addDays } from './clock';
import type { Horse } from './horses';
import { recordIdOf } from './ids';
import type { Random } from './random';
import { CLIP } from './trials';
import type { FileWriter, Messages } from './writer';
import { OWNERS, TRAINERS } from './words/people';
import { INJURIES } from './words/races';

/** Injuries, changes of stable and races abroad. The first horses shown get what every screen must show. */
export function writeRecords(
  random: Random,
  writer: FileWriter,
  messages: Messages,
  horses: readonly Horse[],
  shown: readonly Horse[],
  today: string,
): void {
  const injure = (own: Random, horse: Horse, date: string, index: number) =>
    writer.insert(RACING_TABLES.HorseInjury, {
      ID: recordIdOf(horse.id, index),
      HorseID: horse.id,
      InjuryDate: `${date} 00:00:00`,
      MsgID: messages.id(own.pick(INJURIES)),
      PassExamDate: date > addDays(today, -20) ? null : `${addDays(date, own.int(14, 19))} 00:00:00`,
    });
  const move = (own: Random, horse: Horse, date: string) =>
    writer.insert(RACING_TABLES.TrainerChange, {
      HorseID: horse.id,
      ChangeDate: `${date} 00:00:00`,
      FromTrainerID: ((horse.trainer + own.int(1, TRAINERS.length - 1)) % TRAINERS.length) + 1,
      ToTrainerID: horse.trainer + 1,
    });

  const [rich] = shown;
  [12, 0, 1, 999, 1000].forEach((days, i) => injure(random, shown[i], addDays(today, -days), 10));
  injure(random, rich, addDays(today, -230), 11);
  move(random, rich, addDays(today, -31));
  for (const horse of horses) {
    const own = random.fork(horse.id);
    const [injured, moved] = [own.int(60, 900), own.int(90, 900)].map((days) => addDays(horse.arrived, days));
    if (own.chance(0.2) && injured < today && !shown.slice(0, 5).includes(horse))
      injure(own, horse, injured, 0);
    if (own.chance(0.1) && moved < today) move(own, horse, moved);
    const races = horse.importType === 1 && own.chance(0.5) ? own.int(1, 4) : 0;
    abroad(own, writer, horse, horse === rich ? 3 : races);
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
      ID: recordIdOf(horse.id, i),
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
