/*
 * Runs the parts of a season in the order in which they need each other. Past meetings are run
 * first, then today's races and the coming meeting are settled, and the other writers work from
 * those. They share one writer for the racing file, one for the server file, one store of texts
 * and one change log; texts and log are written out near the end, when nothing can add to them any
 * more. With a former season, its saved state supplies the seed, the horses and the declared
 * races, and only the meetings since then are run.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { RACING_FILE, RACING_TABLES, racingFileStatements } from '#protocol/schema/index';
import { writeCard } from './card';
import { dayOf, wallTime } from './clock';
import { sampleClock } from './start-times';
import { writeFinesse } from './pros-and-cons';
import { FormerDays } from './former-days';
import { History } from './history';
import { buyHorses, type Horse } from './horses';
import { writeJockeysForTrainers } from './jockeys-for-trainers';
import { lendRuns } from './lent-runs';
import { DayLog, writeLog } from './log';
import { writeMarket } from './odds-before-the-start';
import { nextRaceDay, writeNextMeeting } from './next-meeting';
import { writeNotices } from './notices';
import type { SeasonOptions } from './options';
import { Stud, writeAncestors, writeMajorVictories, writeProgeny } from './pedigree';
import { writeHorses, writePeople } from './people';
import { pastDays } from './programme';
import { Random } from './random';
import { writeRecords } from './records';
import { SEASON_FILES, SERVER_TABLES, serverFileStatements } from './server-tables';
import { readState, writeState, type DeclaredRace } from './state';
import { writeTemplate } from './template';
import { writeFixedTables } from './fixed-tables';
import { writePictures } from './pictures/write-pictures';
import { writeSpeedArticles, writeTips } from './tips';
import { holdDeclared, planToday, RACES_TODAY } from './today';
import { writeTraining } from './trackwork-files';
import { writeTrials } from './trials';
import { FileWriter, Messages } from './writer';

export interface SeasonMade {
  /** Rows over all files. */
  rows: number;
  /**
   * The day on which `now` falls, not that of the coming meeting.
   */
  raceDate: string;
  /** Start of each race of today, milliseconds since the epoch. */
  starts: number[];
}

/**
 * Makes all files of a season: the same for the same seed, moment and former season. It takes some seconds and does
 * not yield.
 */
export function makeSeason({
  folder,
  former,
  now = Date.now(),
  seed: chosenSeed = 2015,
  fromFirstRace,
  races: racesToday = RACES_TODAY,
  meetings,
  brokenEntries,
  upToDate = false,
  pictures = true,
}: SeasonOptions): SeasonMade {
  mkdirSync(folder, { recursive: true });
  const day = dayOf(wallTime(now));
  const before = former === undefined ? undefined : readState(former);
  // A former season decides all three, so a seed passed along with one has no effect. A new season
  // limited to some meetings makes do with 480 horses instead of 740.
  const { seed, stabled, first } = before ?? {
    seed: chosenSeed,
    stabled: meetings ? 480 : 740,
    first: pastDays(day, meetings)[0],
  };
  const random = new Random(seed);
  const writer = new FileWriter(join(folder, RACING_FILE), racingFileStatements());
  const server = new FileWriter(join(folder, SEASON_FILES.server), serverFileStatements());
  const formerDays = before && new FormerDays(writer, former!, folder);
  // One store of texts serves all parts. It has to be taken over before any of them adds a text.
  const messages = formerDays?.takeOver(before!, day) ?? new Messages();
  const log = new DayLog();

  const stud = new Stud(random.fork('stud'), stabled * 1.9);
  const horses = buyHorses(random.fork('horses'), stud, stabled, first, day, before?.horses);
  const history = new History(random.fork('history'), writer, messages, horses, day, before?.coming);
  if (before) history.goOnFrom(before.day);
  // With a former season, only meetings after its own day are run; the earlier ones are already
  // part of the history and would otherwise be held twice. From 9 to 11 January that leaves at
  // most the tenth.
  history.runAll(before ? pastDays(day).filter((one) => one > before.day) : pastDays(day, meetings));

  // The races that the former season drew up for this day, if any. They then fix the number of
  // races, and `races` from the options is not used.
  const declared = history.declaredFor(day);
  const clock = sampleClock(now, declared?.length ?? racesToday, fromFirstRace);
  const entryDate = nextRaceDay(day);
  // Drawn up before today is planned, because planToday is handed the horses entered here.
  // Declared races are settled already, so in that case their horses are handed to drawUp instead.
  const coming = history.drawUp(entryDate, horsesIn(declared));
  // A day after the first has chances of its own, or the same numbers would win each night.
  const ofDay = before ? random.fork(day) : random;
  const races = declared
    ? holdDeclared(ofDay.fork('today'), declared, clock)
    : planToday(ofDay.fork('today'), history, clock, horsesIn(coming));
  writeCard(ofDay.fork('card'), writer, messages, history, log, races);
  writeMarket(ofDay.fork('market'), writer, server, log, races, now);
  writeTips(ofDay.fork('tips'), writer, server, races, now);
  writeNextMeeting(ofDay.fork('next'), writer, messages, log, coming, clock.starts.at(-1)!);

  writeTrials(random.fork('trials'), writer, messages, horses, day, before?.day);
  // The first of them is the rich horse: it has run most, and has everything else that a screen must show of a horse.
  // New horses run in race 4: some have had trials only, the last number a single one.
  const shown = races
    .flatMap(({ runners }) => runners.map(({ horse }) => horse))
    .sort((a, b) => b.runs - a.runs);
  // Only for a new season cut down to some meetings; shown[0] is today's runner with the most
  // runs.
  if (meetings && !before) lendRuns(writer, shown[0], horses, day);
  writeRecords(random.fork('records'), writer, messages, horses, shown, day, before?.day);
  // The older workouts go to files of their own, past both writers, so their rows are added to the
  // total at the end.
  const olderRows = writeTraining(random.fork('training'), writer, horses, shown, day, {
    database: join(folder, SEASON_FILES.trackwork),
    text: join(folder, SEASON_FILES.trackworkText),
  });

  writePeople(writer, messages);
  writeJockeysForTrainers(writer, log, races, day);
  writeHorses(random.fork('people'), writer, messages, horses, day);
  writeAncestors(writer, messages, random.fork('ancestors'), stud);
  writeMajorVictories(writer, messages, stud, horses);
  writeProgeny(writer, messages, horses, day, log, races);
  writeFixedTables(writer, messages);
  writeSpeedArticles(writer, messages, races);
  writeFinesse(
    ofDay.fork('finesse'),
    writer,
    server,
    messages,
    races,
    coming.map(({ race, runners }) => ({ plan: race, runners })),
    { now, isForTests: upToDate },
  );
  writeNotices(server, races, now);

  // Late, because everything before may need a new text.
  messages.rows().forEach((row) => writer.insert(RACING_TABLES.Message, row));
  // The digits of the wall time: 2026-01-08 15:00:00 becomes 20260108150000. The same value goes
  // into the racing file and into the server's settings.
  const version = wallTime(now).replace(/\D/g, '');
  // Must follow all parts that add to the log and all rows that its entries change, since the
  // changes already known are replayed on the racing file here.
  writeLog(writer, server, log, { now, version, brokenEntries, upToDate });
  Object.entries({ raceDate: day, entryDate, version, seed: String(seed) }).forEach(([Name, Value]) =>
    server.insert(SERVER_TABLES.Setting, { Name, Value }),
  );
  writer.close();
  server.close();
  formerDays?.remove();
  // What the next season reads as its former one; `coming` then supplies its declared races. It is
  // written only after both files are closed, so a run that throws earlier does not leave a new
  // state behind.
  writeState(folder, { seed, day, first, stabled, horses, coming });
  writeTemplate(folder, SEASON_FILES.userTemplate);
  if (pictures) writePictures(folder, races);
  return { rows: writer.rows + server.rows + olderRows, raceDate: day, starts: clock.starts };
}

/**
 * Without declared races the argument is undefined, and the default makes that an empty set.
 * Horses are told apart as objects, not by name or id.
 */
const horsesIn = (races: readonly DeclaredRace[] = []): Set<Horse> =>
  new Set(races.flatMap(({ runners }) => runners.map(({ horse }) => horse)));
