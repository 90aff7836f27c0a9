/*
 * Fills the tables that depend on no race day: the predefined statements, the standard times by
 * distance and class, and the kinds of notes with their texts.
 */
import { RACING_TABLES } from '#protocol/schema/index';
import { RACING_STATEMENTS, insertPredefined } from '#protocol/statements';
import { CLASS_LAG, CONGHUA, DISTANCES } from './courses';
import type { FileWriter, Messages } from './writer';
import { NOTES } from './words/alerts';

/** The small tables that hardly ever change. */
export function writeFixedTables(writer: FileWriter, messages: Messages): void {
  writer.run(insertPredefined(RACING_TABLES.PredefinedQuery, RACING_STATEMENTS));
  for (const { code, course, time, metres } of DISTANCES) {
    if (course === CONGHUA) continue;
    for (let raceClass = 1; raceClass <= 5; raceClass++) {
      // The class lag is given for a mile and scaled to the trip: Class 3 over 1200 metres takes
      // off 30 of its 40.
      const standard = Math.round(time + CLASS_LAG[raceClass] * (metres / 1600));
      writer.insert(RACING_TABLES.StandardTime, {
        RaceDistance: code,
        RaceClass: raceClass,
        StandardTime: standard,
      });
    }
  }
  // Ids follow the order of the keys in NOTES, so moving one renumbers the types.
  Object.entries(NOTES).forEach(([Type, choices], i) => {
    writer.insert(RACING_TABLES.NotesType, { ID: i + 1, Type });
    choices.forEach((texts, Category) =>
      texts.forEach((text) =>
        writer.insert(RACING_TABLES.NotesOption, { NotesTypeID: i + 1, MsgID: messages.id(text), Category }),
      ),
    );
  });
}
