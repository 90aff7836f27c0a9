import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { RACING_FILE, RACING_TABLES, racingFileStatements } from '#protocol/schema/index';
import { writeCard } from './card';
import { wallTime } from './clock';
import { sampleClock } from './start-times';
import { writeFinesse } from './finesse';
import { History } from './history';
import { buyHorses } from './horses';
import { lendRuns } from './lent-runs';
import { DayLog, writeLog } from './log';
import { writeMarket } from './market';
import { nextRaceDay, writeNextMeeting } from './next-meeting';
import { writeNotices } from './notices';
import type { SeasonOptions } from './options';
import { Stud, writeAncestors, writeMajorVictories, writeProgeny } from './pedigree';
import { writeHorses, writePeople } from './people';
import { pastDays } from './programme';
import { Random } from './random';
import { writeRecords } from './records';
import { SEASON_FILES, SERVER_TABLES, serverFileStatements } from './server-tables';
import { writeTemplate } from './template';
import { writeFixedTables } from './fixed-tables';
import { writePictures } from './pictures/write-pictures';
import { writeSpeedArticles, writeTips } from './tips';
import { RACES_TODAY, planToday } from './today';
import { writeTraining } from './trackwork-files';
import { writeTrials } from './trials';
import { FileWriter, Messages } from './writer';

export interface SeasonMade {
  /** Rows over all files. */
  rows: number;
  raceDate: string;
  /** Start of each race of today, milliseconds since the epoch. */
  starts: number[];
}

/** Makes all files of a season: the same for the same seed and moment. It takes some seconds and does not yield. */
export function makeSeason({
  folder,
  now = Date.now(),
  seed = 2015,
  fromFirstRace,
  races: racesToday = RACES_TODAY,
  meetings,
  brokenEntries,
  upToDate = false,
  pictures = true,
}: SeasonOptions): SeasonMade {
  mkdirSync(folder, { recursive: true });
  const random = new Random(seed);
  const clock = sampleClock(now, racesToday, fromFirstRace);
  const writer = new FileWriter(join(folder, RACING_FILE), racingFileStatements());
  const server = new FileWriter(join(folder, SEASON_FILES.server), serverFileStatements());
  const messages = new Messages();
  const log = new DayLog();

  const stabled = meetings ? 480 : 740;
  const stud = new Stud(random.fork('stud'), stabled * 1.9);
  const days = pastDays(clock.day, meetings);
  const horses = buyHorses(random.fork('horses'), stud, stabled, days[0], clock.day);
  const history = new History(random.fork('history'), writer, messages, horses, clock.day);
  history.runAll(days);

  const entryDate = nextRaceDay(clock.day);
  const coming = history.drawUp(entryDate);
  const entered = new Set(coming.flatMap(({ runners }) => runners.map(({ horse }) => horse)));
  const races = planToday(random.fork('today'), history, clock, entered);
  writeCard(random.fork('card'), writer, messages, history, log, races);
  writeMarket(random.fork('market'), writer, server, log, races, now);
  writeTips(random.fork('tips'), writer, server, races, now);
  writeNextMeeting(random.fork('next'), writer, messages, log, coming, clock.starts[racesToday - 1]);

  writeTrials(random.fork('trials'), writer, messages, horses, clock.day);
  // The first of them is the rich horse: it has run most, and has everything else that a screen must show of a horse.
  // New horses run in race 4: some have had trials only, the last number a single one.
  const shown = races
    .flatMap(({ runners }) => runners.map(({ horse }) => horse))
    .sort((a, b) => b.runs - a.runs);
  if (meetings) lendRuns(writer, shown[0], horses, clock.day);
  writeRecords(random.fork('records'), writer, messages, horses, shown, clock.day);
  const olderRows = writeTraining(random.fork('training'), writer, horses, shown, clock.day, {
    database: join(folder, SEASON_FILES.trackwork),
    text: join(folder, SEASON_FILES.trackworkText),
  });

  writePeople(writer, messages);
  writeHorses(random.fork('people'), writer, messages, horses, clock.day);
  writeAncestors(writer, messages, random.fork('ancestors'), stud);
  writeMajorVictories(writer, messages, stud, horses);
  writeProgeny(writer, messages, horses, clock.day);
  writeFixedTables(writer, messages);
  writeSpeedArticles(writer, messages, races);
  writeFinesse(random.fork('finesse'), writer, server, messages, races, upToDate);
  writeNotices(server, now);

  // Late, because everything before may need a new text.
  messages.rows().forEach((row) => writer.insert(RACING_TABLES.Message, row));
  const version = wallTime(now).replace(/\D/g, '');
  writeLog(writer, server, log, { now, version, brokenEntries, upToDate });
  Object.entries({ raceDate: clock.day, entryDate, version, seed: String(seed) }).forEach(([Name, Value]) =>
    server.insert(SERVER_TABLES.Setting, { Name, Value }),
  );
  writer.close();
  server.close();
  writeTemplate(folder, SEASON_FILES.userTemplate);
  if (pictures) writePictures(folder, races);
  return { rows: writer.rows + server.rows + olderRows, raceDate: clock.day, starts: clock.starts };
}
