import * as colours from '#app/util/constants/name-colours';

/** Style class behind a jockey's or trainer's name: their own, or a backup colour. */
export function setJockeyTrainerNameBackgroundColor(
  isJockey = false,
  jtName: string,
  isUseBackup = false,
): string | undefined {
  if (isUseBackup) return getJTnameBackgroundFromBackupColorList(isJockey, jtName);
  return (isJockey ? colours.jockeysBackgroundColor : colours.trainerBackgroundColor)[jtName];
}

/** Hands out a free backup colour, the same one again for the same name; empty when all are taken. */
export function getJTnameBackgroundFromBackupColorList(isJockey: boolean, jtName: string): string {
  const used = isJockey ? 'isUsedJockey' : 'isUsedTrainer';
  const entry = colours.jockeyTrainerBackupColors.find((free) => !free[used] || free.assignedName === jtName);
  if (!entry) return '';
  entry.assignedName = jtName;
  entry[used] = true;
  return entry.className;
}

export function resetJTbackupColorConstant(): void {
  colours.resetBackupColors();
}
