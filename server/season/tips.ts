import { DOWNLOADS } from '#protocol/downloads';
import { RACING_TABLES } from '#protocol/schema/index';
import { MINUTE } from './clock';
import type { Random } from './random';
import { SERVER_TABLES } from './server-tables';
import type { CardRace, CardRunner } from './today';
import { CLIP } from './trials';
import type { FileWriter, Messages } from './writer';
import { RACE_COMMENTS } from './words/races';
import { simplified } from './words/simplified';
import { ARTICLES, DAY_TEXTS, GROUPS, GUESTS, RUNNER_COMMENTS, TIPSTERS, type Tipster } from './words/tips';

/** The race that nobody writes about. */
const SILENT = 6;
/** The one that twenty people write about. */
const BIG = 8;
/** Its row says that there is no speed map. */
const WITHOUT_MAP = 7;
/** How older files say that a tipster has no word on the day. */
const NO_DAY_TEXT = 'null';

/** What the tipsters wrote this morning: the rows of the racing file and the articles that the server serves. */
export function writeTips(
  random: Random,
  writer: FileWriter,
  server: FileWriter,
  races: readonly CardRace[],
  now: number,
): void {
  GROUPS.forEach(({ firstId, description }) =>
    writer.insert(RACING_TABLES.TipsterGroup, {
      Tipster: firstId,
      Description: description,
      Description_ZH_CN: simplified(description),
    }),
  );
  let article = 1;
  for (const race of races) {
    if (race.plan.number === SILENT) continue;
    TIPSTERS.forEach((tipster, order) => {
      if (order > 2 && random.chance(0.25)) return;
      writeArticle(random, writer, server, race, tipster, order, article++, now);
    });
    for (const runner of race.runners.filter(({ number, comesIn }) => number > 0 && !comesIn).slice(0, 6)) {
      for (const [id, comments] of Object.entries(RUNNER_COMMENTS)) {
        const [chinese, english] = random.pick(comments);
        server.insert(SERVER_TABLES.RunnerComment, {
          RaceHorseID: runner.id,
          TipsterID: Number(id),
          Text_ZH_TW: chinese,
          Text_ZH_CN: simplified(chinese),
          Text_EN: english,
          LikeCount: random.int(0, 40),
          DislikeCount: random.int(0, 12),
        });
      }
    }
  }
  const big = races.find(({ plan }) => plan.number === BIG);
  GUESTS.forEach((guest, i) => {
    if (big)
      writeArticle(random.fork(guest.id), writer, server, big, guest, TIPSTERS.length + i, article++, now);
  });
}

function writeArticle(
  random: Random,
  writer: FileWriter,
  server: FileWriter,
  race: CardRace,
  tipster: Tipster,
  order: number,
  id: number,
  now: number,
): void {
  const { plan } = race;
  const written = now - (180 + order * 7 + plan.number) * MINUTE;
  const picks = choose(random, race, tipster, written);
  const [first, second] = picks.map((runner) => runner.horse.name);
  const [chinese, english] = random
    .pick(ARTICLES)
    .map((text, i) => text.replace(/\{0\}/g, first[i]).replace(/\{1\}/g, second[i]));
  const day =
    tipster.id % 2 ? DAY_TEXTS[tipster.id % DAY_TEXTS.length][0] : tipster.id === 60 ? NO_DAY_TEXT : null;
  const byChance = (plan.number + tipster.id) % 4 === 0 ? 1 : plan.number % 5 === 0 ? -1 : 0;
  const top = tipster.sureOf ? (tipster.sureOf[plan.number] ?? 0) : byChance;
  const video = order === 0 && plan.number % 3 === 1 ? { VideoUrl: CLIP, VideoLength: 95 } : {};
  const name = { TipsterName: tipster.name[0], TipsterName_ZH_CN: simplified(tipster.name[0]), TipsterName_EN: tipster.name[1] }; // prettier-ignore
  const numbers = picks.map(({ number }) => number);

  // One row for each pick: the k-th row stands for the k-th horse.
  numbers.forEach(() =>
    writer.insert(RACING_TABLES.RacePredictionArticleText, {
      RaceID: plan.id,
      Tipster: tipster.id,
      ...name,
      Text: chinese,
      Text_ZH_CN: simplified(chinese),
      Description: tipster.description,
      Description_ZH_CN: simplified(tipster.description),
      DayText: day,
      DayText_ZH_CN: day && simplified(day),
      Top: top,
      Horse: [...numbers, null, null],
      ...video,
      TipsterOrder: order,
    }),
  );
  server.insert(SERVER_TABLES.Article, {
    ID: id,
    RaceID: plan.id,
    RaceNum: plan.number,
    TipsterID: tipster.id,
    Name_ZH_TW: name.TipsterName,
    Name_ZH_CN: name.TipsterName_ZH_CN,
    Name_EN: name.TipsterName_EN,
    Title_ZH_TW: `第${plan.number}場：${first[0]}`,
    Title_ZH_CN: simplified(`第${plan.number}場：${first[0]}`),
    Title_EN: `Race ${plan.number}: ${first[1]}`,
    Text_ZH_TW: chinese,
    Text_ZH_CN: simplified(chinese),
    Text_EN: english,
    Picks: JSON.stringify(numbers),
    Pictures: JSON.stringify(
      order === 1 && hasSpeedMap(race) ? [speedMapPath(race), speedMapPath(race)] : [],
    ),
    ...video,
    ModifiedTime: written,
  });
}

/** Good tipsters see more of the real chances. Whoever is withdrawn later may be among them, a reserve never is. */
function choose(
  random: Random,
  { plan, runners }: CardRace,
  { id, insight }: Tipster,
  written: number,
): CardRunner[] {
  const later = random.fork(`${plan.number}-${id}`);
  return runners
    .filter(({ number, scratched = Infinity, comesIn }) => number > 0 && scratched > written && !comesIn)
    .map((runner) => {
      // What is thought of them changes no other pick of the day.
      const luck = (runner.scratched ? later : random).around(0.9);
      // Much is made of a horse that will give its number to a reserve: its tips must not go along.
      const rumour = runner.gone ? 1 : 0;
      return { runner, worth: Math.log(runner.quote.chance) * insight + luck + rumour };
    })
    .sort((a, b) => b.worth - a.worth)
    .slice(0, random.int(3, 4))
    .map(({ runner }) => runner);
}

export function writeSpeedArticles(writer: FileWriter, messages: Messages, races: readonly CardRace[]): void {
  for (const race of races.filter((race) => hasSpeedMap(race) || race.plan.number === WITHOUT_MAP)) {
    writer.insert(RACING_TABLES.SpeedArticle, {
      RaceID: race.plan.id,
      ImgUrl: hasSpeedMap(race) ? speedMapPath(race) : '-1',
      TextMsgID: messages.id(RACE_COMMENTS[race.plan.number % RACE_COMMENTS.length]),
    });
  }
}

/** The fifth piece between hyphens is the race number, by which devices name their copy. */
export const speedMapPath = ({ plan }: CardRace): string =>
  `${DOWNLOADS.speedMaps}/map-${plan.start.slice(0, 10)}-${plan.number}-early.png`;

/** Only some races have a map. */
export const hasSpeedMap = ({ plan }: CardRace): boolean => [1, 3, 4, 5, 8].includes(plan.number);
