import { RACING_NOTES_TYPE } from './enums/notes';
import { isNotNullAndDefined } from './helpers/presence';

export const ConstantsUtil = {
  isNotNullAndDefined,

  /** Contents of an IN list: the names of these note types, quoted. They are the app's own words, never input. */
  createNotesTypeArrayToText(noteTypes: readonly RACING_NOTES_TYPE[]): string {
    return noteTypes.map((type) => `'${RACING_NOTES_TYPE[type]}'`).join(',');
  },
};
