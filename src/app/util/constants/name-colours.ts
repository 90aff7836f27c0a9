export interface BackupColor {
  isUsedJockey: boolean;
  isUsedTrainer: boolean;
  readonly color: string;
  readonly className: string;
  /** The jockey or trainer who was given the colour last. */
  assignedName: string;
}

const BACKUP_COLORS = [
  '#000595',
  '#FFEE00',
  '#FF7700',
  '#005A12',
  '#0096CE',
  '#05B56F',
  '#00CEEE',
  '#0080FF',
  '#4800FF',
  '#00FF9D',
];

/** Style class of a name's background, by the jockey's or trainer's name. Everyone else gets a backup colour. */
export const jockeysBackgroundColor: Readonly<Record<string, string>> = {};
export const trainerBackgroundColor: Readonly<Record<string, string>> = {};

/** Colours for those without one of their own, marked as they are handed out. */
export let jockeyTrainerBackupColors = freshBackupColors();

export function resetBackupColors(): void {
  jockeyTrainerBackupColors = freshBackupColors();
}

function freshBackupColors(): BackupColor[] {
  return BACKUP_COLORS.map((color, i) => ({
    isUsedJockey: false,
    isUsedTrainer: false,
    color,
    className: `jtBackupColor${i + 1}`,
    assignedName: '',
  }));
}
