import { RACING_TABLES, type Table } from '#protocol/schema/index';
import {
  CLOUD_DATA_FREQUENT_DATA_POOLTYPE,
  CLOUD_DATA_REGULAR_DATA_POOLTYPE,
  OVERSEAS_STEP_SECONDS,
} from '#protocol/odds-marks';
import { boardAt, moneyOn, poolTotal } from '../odds/board';
import { liveFrame } from '../odds/frames';
import { planRace, type RacePlan as OddsPlan } from '../odds/race-plan';
import { MINUTE, wallTime } from './clock';
import { type DayLog } from './log';
import { placeOdds } from './prices-and-dividends';
import type { Random } from './random';
import { SERVER_TABLES, type OddsRaceRow, type OddsRunnerRow } from './server-tables';
import type { CardRace, CardRunner } from './today';
import type { FileWriter, RowValues } from './writer';

const WIN = 1;
const PLACE = 2;
const QUINELLA = 3;
const QUINELLA_PLACE = 4;
const FORECAST = 18;
/** Minutes before the start from which the bet offices tell the forecast odds. */
const FORECASTS_FROM = 480;

/** Captures of the hours before a race: minutes before the start, and whether it is one of the key times. */
const CAPTURES = [
  ...[1440, 1380, 1320, 1260, 1200, 1140, 1080, 1020, 900, 840, 780, 660, 600, 540, 420, 360, 300, 180].map(
    (minutes) => ({ minutes, isKey: false }),
  ),
  ...[960, 720, 480, 240, 130, 60, 30].map((minutes) => ({ minutes, isKey: true })),
].sort((a, b) => b.minutes - a.minutes);

/** Odds from the evening before up to now, as the racing file and the odds player need them. */
export function writeMarket(
  random: Random,
  writer: FileWriter,
  server: FileWriter,
  log: DayLog,
  races: readonly CardRace[],
  now: number,
): void {
  for (const race of races) {
    const runners = race.runners.filter(({ number, gone }) => number > 0 && !gone);
    const total = runners.reduce((sum, { quote }) => sum + quote.chance, 0);
    const pools: OddsRaceRow = {
      RaceID: race.plan.id,
      RaceNum: race.plan.number,
      StartTime: race.start,
      ...poolsOf(random, race),
    };
    server.insert(SERVER_TABLES.OddsRace, { ...pools });
    const odds = runners.map(({ quote, number, scratched, comesIn }): OddsRunnerRow => ({
      RaceID: race.plan.id,
      HorseNum: number,
      WinChance: quote.chance / total,
      OpenWin: quote.night,
      FinalWin: quote.win,
      OpenPlace: placeOdds(quote.night),
      FinalPlace: quote.place,
      WinRanking: rankingOf(quote.win),
      PlaceRanking: rankingOf(quote.place * 2.5),
      ScratchedTime: scratched ?? null,
      ComesInTime: comesIn ?? null,
    }));
    odds.forEach((row) => server.insert(SERVER_TABLES.OddsRunner, { ...row }));
    odds.sort((a, b) => a.HorseNum - b.HorseNum);
    const plan = planRace(pools, odds);
    writeLastOdds(writer, plan, Math.min(now, race.start));
    writeCaptures(random, writer, log, race, plan, now);
    // One race without, as happens when the lines abroad are down.
    if (race.plan.number !== 6) writeOverseas(random, writer, race, runners, now);
  }
  writeMoves(writer, races[3], now);
}

function poolsOf(random: Random, { plan }: CardRace) {
  const size = (plan.classCode < 6 ? 2.2 : 1) * (0.85 + random.next() * 0.3) * 1_000_000;
  return {
    WinPool: Math.round(size * 22),
    PlacePool: Math.round(size * 12),
    QuinellaPool: Math.round(size * 17),
    QuinellaPlacePool: Math.round(size * 19),
    ForecastPool: Math.round(size * 3),
  };
}

/** How far the odds have come from the evening's to the final ones. */
function oddsAt(runner: CardRunner, minutesLeft: number): number {
  if (runner.scratched !== undefined) return 0;
  const { night, fiveMinutes, win } = runner.quote;
  if (minutesLeft <= 5) return Math.round(fiveMinutes + (win - fiveMinutes) * (1 - minutesLeft / 5));
  const done = 1 - Math.min(1, minutesLeft / 1440);
  return Math.round(night + (fiveMinutes - night) * done);
}

/** As a device that was open until now has kept them. */
function writeLastOdds(writer: FileWriter, race: OddsPlan, time: number): void {
  const pools = liveFrame(race, time).pools.filter(({ pool }) => pool !== FORECAST);
  for (const odd of pools.flatMap(({ odds }) => odds)) {
    writer.insert(RACING_TABLES.lastOdds, {
      RaceID: race.raceId,
      RaceNum: race.raceNum,
      Time: time,
      PoolType: odd.type,
      Horse: odd.horse1 === odd.horse2 ? String(odd.horse1) : `${odd.horse1}-${odd.horse2}`,
      Odd: odd.odd,
      OddChange: odd.oddChange,
      PrevOdd: odd.prevOdd,
      Colour: odd.viraColour,
      BetMoney: odd.betMoney,
      BetMoney10Min: odd.betMoney10Min,
      Prev10MinOdd: odd.prev10MinOdd,
      OddChange10Min: odd.oddChange10Min,
      ColourPrev: 0,
      ColourPrev10Min: 0,
    });
  }
}

/** The odds that everybody saw at the time, sharp moves included. */
function writeCaptures(
  random: Random,
  writer: FileWriter,
  log: DayLog,
  race: CardRace,
  odds: OddsPlan,
  now: number,
): void {
  const later = random.fork(race.plan.id);
  for (const { minutes, isKey } of CAPTURES) {
    const time = race.start - minutes * MINUTE;
    // The betting on this race opened late.
    if (race.plan.number === 9 && !(isKey && minutes <= 720)) continue;
    // The first captures show what the market opens with.
    const board = boardAt(odds, Math.max(time, odds.opens));
    const isKnown = time <= now;
    const rows = new Map<Table, RowValues[]>([
      [RACING_TABLES.OvernightOdds, []],
      [RACING_TABLES.PoolBetMoney, []],
    ]);
    const capture = { RaceID: race.plan.id, CaptureTime: wallTime(time), IsKeyCapture: isKey ? 1 : 0 };
    const isPairs = isKey || minutes % 360 === 0;
    const pools = isPairs ? [WIN, PLACE, QUINELLA, QUINELLA_PLACE] : [WIN, PLACE];
    if (isKey && minutes <= FORECASTS_FROM) pools.push(FORECAST);
    for (const PoolType of pools) {
      const isSingle = PoolType <= PLACE;
      for (const { horse1, horse2, odd } of board[PoolType]) {
        // A bet office missed one: the screens show a dash.
        if (isSingle && minutes === 480 && horse1 === 7) continue;
        const money = isSingle ? moneyOn(poolTotal(odds, PoolType, time), odd) : 0;
        rows.get(RACING_TABLES.OvernightOdds)!.push({
          ...capture,
          PoolType,
          Horse: isSingle ? String(horse1) : `${horse1}-${horse2}`,
          OddValue: odd,
          BetMoney: Math.round(money / 1000),
        });
      }
    }
    for (const PoolType of [WIN, PLACE, QUINELLA, QUINELLA_PLACE]) {
      const money = poolTotal(odds, PoolType, time);
      rows.get(RACING_TABLES.PoolBetMoney)!.push({
        RaceID: race.plan.id,
        PoolType,
        CaptureTime: capture.CaptureTime,
        BetMoney: Math.round(money / 10_000),
        HotMoney: PoolType <= PLACE ? Math.round(money * 0.03 * (isKnown ? random : later).next()) : 0,
      });
    }
    for (const [table, list] of rows) {
      if (isKnown) list.forEach((row) => writer.insert(table, row));
      // Without its race: a result that is brought out early must not bring captures of a time to come.
      else log.addText(time, null, 'capture', insertText(table, list));
    }
  }
  forgetReplaced(log, race);
}

/**
 * A reserve that comes in was not bet on before: what was captured under its number was the odds of another. That goes
 * for what devices have noted themselves, too.
 */
function forgetReplaced(log: DayLog, { plan, start, runners }: CardRace): void {
  for (const { number, comesIn } of runners) {
    if (comesIn === undefined) continue;
    const ofNumber = `'-' || Horse || '-' LIKE '%-${number}-%'`;
    const steps = (start - comesIn) / 1000 / OVERSEAS_STEP_SECONDS;
    for (const former of [
      `OvernightOdds WHERE RaceID = ${plan.id} AND CaptureTime < '${wallTime(comesIn)}' AND ${ofNumber}`,
      `oddsHistory WHERE RaceNum = ${plan.number - 1} AND Time < ${comesIn} AND ${ofNumber}`,
      `OverseasOdds WHERE RaceID = ${plan.id} AND HorseNum = ${number} AND MinuteBeforeRace > ${steps}`,
    ])
      log.addText(comesIn, plan.number, 'replaced', `DELETE FROM ${former}`);
  }
}

/** One statement for all rows, which have the same columns. */
function insertText({ name }: Table, rows: readonly RowValues[]): string {
  const values = rows.map((row) => `(${Object.values(row).map(literal).join()})`);
  return `INSERT INTO ${name} (${Object.keys(rows[0]).join()}) VALUES ${values.join()}`;
}

const literal = (value: RowValues[string]): string => (typeof value === 'number' ? `${value}` : `'${value}'`);

/** 3 for the clear choice of the markets abroad, 0 for most. */
const rankingOf = (odds: number): number => (odds <= 35 ? 3 : odds <= 60 ? 2 : odds <= 95 ? 1 : 0);

function writeOverseas(
  random: Random,
  writer: FileWriter,
  race: CardRace,
  runners: readonly CardRunner[],
  now: number,
): void {
  const perMinute = 60 / OVERSEAS_STEP_SECONDS;
  const regular = [150, 90, 60, 30, 10, 5, 2].map((minutes) => [
    minutes * perMinute,
    CLOUD_DATA_REGULAR_DATA_POOLTYPE,
  ]);
  const lastMinutes = Array.from({ length: 24 }, (_, i) => [
    23 - i,
    (23 - i) % (perMinute / 2) ? CLOUD_DATA_FREQUENT_DATA_POOLTYPE : CLOUD_DATA_REGULAR_DATA_POOLTYPE,
  ]);
  for (const [step, version] of [...regular, ...lastMinutes]) {
    const minutes = step / perMinute;
    if (race.start - minutes * MINUTE > now) continue;
    for (const runner of runners) {
      if (runner.scratched || (minutes === 30 && runner.number === 5)) continue;
      const odd = oddsAt(runner, minutes) * (0.9 + random.next() * 0.2);
      for (const pool of [WIN, PLACE]) {
        writer.insert(RACING_TABLES.OverseasOdds, {
          RaceID: race.plan.id,
          HorseNum: runner.number,
          Pool: pool,
          MinuteBeforeRace: step,
          Ranking: rankingOf(pool === WIN ? odd : odd * 0.8),
          Version: version,
        });
      }
    }
  }
}

/** Sharp moves of the race that starts next: nine on winners, three on quinellas, none on places. */
function writeMoves(writer: FileWriter, race: CardRace, now: number): void {
  const runners = race.runners.filter(({ number, scratched }) => number > 0 && !scratched);
  const names = [...runners.slice(0, 9).map(({ number }) => String(number)), '1-2', '1-5', '3-4'];
  names.forEach((name, i) => {
    const pool = name.includes('-') ? QUINELLA : WIN;
    const odd = pool === WIN ? runners[i].quote.win : 180 + i * 40;
    const drop = [-22, -35, -45, 24, -52, -30, 41, -21, -60][i % 9];
    const before = Math.round((odd * 100) / (100 + drop));
    writer.insert(RACING_TABLES.oddsHistory, {
      RaceNum: race.plan.number - 1,
      PoolSize: 950 + i * 35,
      Horse: name,
      Odd: odd,
      OddChange: drop,
      PrevOdd: before,
      Colour: i === 4 ? 5 : drop <= -40 ? 4 : drop < 0 ? 3 : drop >= 40 ? 1 : 2,
      BetMoney: [0, 9, 25, 57, 100, 105, 157, 240, 310][i % 9],
      Time: now - (i < 3 ? 140 - i * 5 : 60 - i * 4) * MINUTE,
      PoolType: pool,
      BetMoneyChange: 12 + i * 3,
      BetMoney10Min: 8 + i,
      Prev10MinOdd: i % 3 ? before : 0,
      OddChange10Min: i % 3 ? drop : 0,
      ColourPrev: 0,
      ColourPrev10Min: 0,
    });
  });
}
