import { LANG_NAME } from '#app/util/constants/run-time-values';

// Parts of statements that put a name in the app's language in the place of an id.

export const textOf = (id: string) => `(SELECT Message.${LANG_NAME} FROM Message WHERE Message.ID = ${id})`;

const nameOf = (table: string, column: string) => (id: string) =>
  `(SELECT Message.${LANG_NAME} FROM ${table} JOIN Message ON Message.ID = ${table}.${column}
    WHERE ${table}.ID = ${id})`;

export const horseNameOf = nameOf('Horse', 'HorseNameMsgID');
export const jockeyNameOf = nameOf('Jockey', 'JockeyNameMsgID');
export const jockeyAbbrOf = nameOf('Jockey', 'JockeyNameAbbrMsgID');
export const trainerNameOf = nameOf('Trainer', 'TrainerNameMsgID');
export const trainerAbbrOf = nameOf('Trainer', 'TrainerNameAbbrMsgID');
