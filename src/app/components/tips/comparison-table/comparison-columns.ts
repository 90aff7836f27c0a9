import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { type finesseTabs } from '#app/util/enums/pros-and-cons';
import { FINESSE_CATEGORIES, finesseBlockOf } from '#app/util/constants/pros-and-cons-categories';

/** One runner's scores in one column, each with its style class. */
export interface FinesseCell {
  name: string;
  title: string;
  tab: finesseTabs;
  /** Of its alerts on the horse's page; 0 without alerts. */
  block: number;
  pro: number;
  proStyle: string;
  con: number;
  conStyle: string;
}

/** The weight that counts an alert twice. */
const DOUBLED = 2;
const HIGHEST = 'highest';

/** The cells of every runner, by its id. */
export function cellsOf({
  horseFinesseScoresList,
  highestScoreList,
}: FinesseScoreTable): Map<number, FinesseCell[]> {
  const cells = horseFinesseScoresList.map((scores): [number, FinesseCell[]] => [
    scores.HorseID,
    FINESSE_CATEGORIES.map((category) => {
      const { name, title, tab, score, weight, highest } = category;
      const block = finesseBlockOf(scores, category);
      const pro = scores[`${score}Pro`];
      const con = scores[`${score}Con`];
      const proMark = pro === highestScoreList[`${highest}HighestPro`] ? HIGHEST : 'finesseValueBlue';
      const proStyle = styleOf(pro, scores[`FinesseSettingWeight${weight}Pro`], proMark);
      const conStyle = styleOf(con, scores[`FinesseSettingWeight${weight}Con`], 'finesseValueRed');
      return { name, title, tab, block, pro, proStyle, con, conStyle };
    }),
  ]);
  return new Map(cells);
}

function styleOf(score: number, weight: number, mark: string): string {
  if (!score) return 'none';
  if (weight !== DOUBLED) return mark;
  return mark === HIGHEST ? `${HIGHEST} doubled` : 'doubled';
}
