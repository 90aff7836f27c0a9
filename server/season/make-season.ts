import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { tipsterIconFile } from '#protocol/downloads';
import { RACING_FILE, RACING_TABLES, racingFileStatements } from '#protocol/schema/index';
import { RACING_STATEMENTS, insertPredefined } from '#protocol/statements';
import { writeCard } from './card';
import { MINUTE, sampleClock, wallTime } from './clock';
import { CLASS_LAG, DISTANCES } from './courses';
import { writeFinesse } from './finesse';
import { History } from './history';
import { buyHorses } from './horses';
import { DayLog, apply } from './log';
import { writeMarket } from './market';
import { nextRaceDay, writeNextMeeting } from './next-meeting';
import { writeNotices } from './notices';
import type { SeasonOptions } from './options';
import { Stud, writeAncestors, writeMajorVictories } from './pedigree';
import { writeHorses, writePeople } from './people';
import { speedMap } from './pictures/speed-map';
import { tipsterIcons } from './pictures/tipster-icon';
import { pastDays } from './programme';
import { Random } from './random';
import { writeRecords } from './records';
import { SEASON_FILES, SERVER_TABLES, serverFileStatements, type PlannedEntryRow } from './server-tables';
import { writeTemplate } from './template';
import { hasSpeedMap, speedMapPath, writeTips } from './tips';
import { RACES_TODAY, planToday, type CardRace } from './today';
import { writeTraining } from './trackwork-files';
import { writeTrials } from './trials';
import { FileWriter, Messages } from './writer';
import { NOTES } from './words/alerts';
import { RACE_COMMENTS } from './words/races';
import { TIPSTERS } from './words/tips';

export interface SeasonMade {
  /** Rows over all files. */
  rows: number;
  raceDate: string;
  /** Start of each race of today, milliseconds since the epoch. */
  starts: number[];
}

/** The change log of the day goes on from here. */
const FIRST_ENTRY = 5001;

/** Makes all files of a season: the same for the same seed and moment. It takes some seconds and does not yield. */
export function makeSeason({
  folder,
  now = Date.now(),
  seed = 2015,
  fromFirstRace,
  meetings,
  brokenEntries,
  upToDate = false,
}: SeasonOptions): SeasonMade {
  for (const one of ['', SEASON_FILES.speedMaps, SEASON_FILES.tipsterIcons])
    mkdirSync(join(folder, one), { recursive: true });
  const random = new Random(seed);
  const clock = sampleClock(now, RACES_TODAY, fromFirstRace);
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
  writeMarket(random.fork('market'), writer, server, races, now);
  writeTips(random.fork('tips'), writer, server, races, now);
  writeNextMeeting(random.fork('next'), writer, messages, log, coming, clock.starts[RACES_TODAY - 1]);

  writeTrials(random.fork('trials'), writer, messages, horses, clock.day);
  const shown = races
    .flatMap(({ runners }) => runners.map(({ horse }) => horse))
    .sort((a, b) => b.runs - a.runs);
  writeRecords(random.fork('records'), writer, messages, horses, shown, clock.day);
  const olderRows = writeTraining(random.fork('training'), writer, horses, shown, clock.day, {
    database: join(folder, SEASON_FILES.trackwork),
    text: join(folder, SEASON_FILES.trackworkText),
  });

  writePeople(writer, messages);
  writeHorses(random.fork('people'), writer, messages, horses, clock.day);
  writeAncestors(writer, messages, random.fork('ancestors'), stud);
  writeMajorVictories(writer, messages, stud, horses);
  history.progeny.write(writer, messages, stud, horses, clock.day);
  writeTables(writer, messages);
  writeSpeedMaps(writer, messages, folder, races);
  TIPSTERS.forEach(({ id }, i) => {
    const icons = tipsterIcons(id, i);
    writeFileSync(join(folder, SEASON_FILES.tipsterIcons, tipsterIconFile(id)), icons.plain);
    writeFileSync(join(folder, SEASON_FILES.tipsterIcons, tipsterIconFile(id, '-sel')), icons.selected);
  });
  writeFinesse(random.fork('finesse'), writer, server, messages, races, upToDate);
  writeNotices(server, now);

  // Late, because everything before may need a new text.
  messages.rows().forEach((row) => writer.insert(RACING_TABLES.Message, row));
  const version = wallTime(now).replace(/\D/g, '');
  writeLog(writer, server, log.entries(FIRST_ENTRY), { now, version, brokenEntries, upToDate });
  Object.entries({ raceDate: clock.day, entryDate, version, seed: String(seed) }).forEach(([Name, Value]) =>
    server.insert(SERVER_TABLES.Setting, { Name, Value }),
  );
  writer.close();
  server.close();
  writeTemplate(folder, SEASON_FILES.userTemplate);
  return { rows: writer.rows + server.rows + olderRows, raceDate: clock.day, starts: clock.starts };
}

/**
 * Sorts the day's changes into what the racing file knows already, what a device finds in the change log, and
 * what is still to come. The file is some minutes old, so that every device has something to replay.
 */
function writeLog(
  writer: FileWriter,
  server: FileWriter,
  entries: PlannedEntryRow[],
  {
    now,
    version,
    brokenEntries,
    upToDate,
  }: { now: number; version: string; brokenEntries?: boolean; upToDate: boolean },
): void {
  const published = entries.filter(({ DueTime }) => DueTime <= now);
  const known = upToDate ? published : published.filter(({ DueTime }) => DueTime <= now - 40 * MINUTE);
  known.forEach((entry) => apply(writer, entry));
  const position = known.at(-1)?.ID ?? FIRST_ENTRY - 1;
  const param = (ID: number, Name: string, Value: string) =>
    writer.insert(RACING_TABLES.Param, { ID, Name, Value });
  param(1, 'ClientDbLog.MaxID', String(position));
  param(2, 'ClientDbLog.ForceUpdateVersion', version);
  param(3, 'ClientDbLog.MaxSeq', '0');

  // A first entry stands for all before, so that the log is never empty.
  const insert = (ID: number, Mode: number, Ordinal: number, Query: string) =>
    server.insert(SERVER_TABLES.LogEntry, { ID, Mode, Ordinal, Query });
  insert(FIRST_ENTRY - 1, 0, 0, `UPDATE Param SET Value = '0' WHERE Name = 'ClientDbLog.MaxSeq'`);
  published.forEach(({ ID, Mode, Ordinal, Query }) => insert(ID, Mode, Ordinal, Query));
  if (brokenEntries) {
    const next = (published.at(-1)?.ID ?? FIRST_ENTRY - 1) + 1;
    insert(next, 0, 0, 'INSERT INTO NoSuchTable VALUES (1)');
    insert(next + 1, 1, RACING_STATEMENTS.length + 50, '[1,NULL]');
  }
  entries.slice(published.length).forEach((entry) => server.insert(SERVER_TABLES.PlannedEntry, { ...entry }));
}

/** The small tables that hardly ever change. */
function writeTables(writer: FileWriter, messages: Messages): void {
  writer.run(insertPredefined(RACING_TABLES.PredefinedQuery, RACING_STATEMENTS));
  for (const { code, course, time, metres } of DISTANCES) {
    if (course === 2) continue;
    for (let raceClass = 1; raceClass <= 5; raceClass++) {
      const standard = Math.round(time + CLASS_LAG[raceClass] * (metres / 1600));
      writer.insert(RACING_TABLES.StandardTime, {
        RaceDistance: code,
        RaceClass: raceClass,
        StandardTime: standard,
      });
    }
  }
  Object.entries(NOTES).forEach(([Type, choices], i) => {
    writer.insert(RACING_TABLES.NotesType, { ID: i + 1, Type });
    choices.forEach((texts, Category) =>
      texts.forEach((text) =>
        writer.insert(RACING_TABLES.NotesOption, { NotesTypeID: i + 1, MsgID: messages.id(text), Category }),
      ),
    );
  });
}

function writeSpeedMaps(
  writer: FileWriter,
  messages: Messages,
  folder: string,
  races: readonly CardRace[],
): void {
  for (const race of races.filter(hasSpeedMap)) {
    const path = speedMapPath(race);
    writer.insert(RACING_TABLES.SpeedArticle, {
      RaceID: race.plan.id,
      ImgUrl: path,
      TextMsgID: messages.id(RACE_COMMENTS[race.plan.number % RACE_COMMENTS.length]),
    });
    writeFileSync(
      join(folder, SEASON_FILES.speedMaps, path.slice(path.lastIndexOf('/') + 1)),
      speedMap(race),
    );
  }
}
