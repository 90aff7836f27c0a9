import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/finesse-scores';
import { OrderByType } from '#app/util/enums/index';

/** What speaks for and against the runners, a column each. Labels are translation keys. */
export const COMPARISON_COLUMNS = [
  { area: 'run', label: 'runStyle', order: OrderByType.OrderBy_FinesseRun, score: 'Run', weight: 'Run', highest: 'run' },
  { area: 'work', label: 'horseAlertTrackwork', order: OrderByType.OrderBy_FinesseTrackwork, score: 'Trackwork', weight: 'Trackwork', highest: 'trackwork' },
  { area: 'horse', label: 'horse', order: OrderByType.OrderBy_FinesseHorse, score: 'HorseOddRating', weight: 'Horse', highest: 'horse' },
  { area: 'riders', label: 'horseAlertJockeyTrainer', order: OrderByType.OrderBy_FinesseJT, score: 'JockeyTrainer', weight: 'JockeyTrainer', highest: 'jt' },
  { area: 'race', label: 'raceScore', order: OrderByType.OrderBy_FinesseRace, score: 'Race', weight: 'Race', highest: 'race' },
] as const; // prettier-ignore

/** One runner's scores in one column, each with its style class. */
export interface FinesseCell {
  area: string;
  label: string;
  pro: number;
  proStyle: string;
  con: number;
  conStyle: string;
}

/** The weight that counts an alert twice. */
const DOUBLED = 2;

/** The cells of every runner, by its id. */
export function cellsOf({
  horseFinesseScoresList,
  highestScoreList,
}: FinesseScoreTable): Map<number, FinesseCell[]> {
  const cells = horseFinesseScoresList.map((scores): [number, FinesseCell[]] => [
    scores.HorseID,
    COMPARISON_COLUMNS.map(({ area, label, score, weight, highest }) => {
      const pro = scores[`${score}Pro`];
      const con = scores[`${score}Con`];
      const proMark = pro === highestScoreList[`${highest}HighestPro`] ? 'highest' : 'finesseValueBlue';
      const proStyle = styleOf(pro, scores[`FinesseSettingWeight${weight}Pro`], proMark);
      const conStyle = styleOf(con, scores[`FinesseSettingWeight${weight}Con`], 'finesseValueRed');
      return { area, label, pro, proStyle, con, conStyle };
    }),
  ]);
  return new Map(cells);
}

function styleOf(score: number, weight: number, mark: string): string {
  if (!score) return 'none';
  return weight === DOUBLED ? `${mark} doubled` : mark;
}
