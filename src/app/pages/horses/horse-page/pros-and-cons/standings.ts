import { type FinesseScoreTable } from '#app/providers/data/racing-data/queries/pros-and-cons-scores';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { Constants } from '#app/util/constants';
import { FINESSE_CATEGORIES, finesseBlockOf } from '#app/util/constants/pros-and-cons-categories';
import { type finesseTabs } from '#app/util/enums/pros-and-cons';

type FieldRunner = Pick<Runner, 'HorseID' | 'HorseNum' | 'HorseName' | 'Scratched'>;

/** Where a horse stands among the runners of its race, in one category or in all of them. */
export interface Standing {
  /** Translation key. */
  label: string;
  /** Name of the category's picture; the total has none. */
  icon?: string;
  /** Where its alerts stand on the page; none without alerts. */
  block?: number;
  /** Where the user weighs it; the total has none. */
  tab?: finesseTabs;
  /** The alerts' own scores, whatever the user makes of them: the place in the field alone goes by that. */
  pro: number;
  con: number;
  /** The user counts some of these alerts twice. */
  isProDoubled: boolean;
  isConDoubled: boolean;
  /** The user counts the category. */
  isCounted: boolean;
  verdict?: Verdict;
  /** The horse to beat, or the first behind this one; nobody where too many are level to name them. */
  rivals: readonly FieldRunner[];
  /** The starters from the best to the worst; those who are level stand together. */
  field: FieldRunner[][];
}

/** In words: `key` is translated with the others. `tone` lets the best and the worst quarter catch the eye. */
export interface Verdict {
  key: string;
  /** 4, or "4th" in English. */
  place?: number | string;
  of?: number;
  /** So many are level with it. */
  others?: number;
  tone: 'strong' | 'weak' | '';
}

/** The weight that counts an alert twice. */
const DOUBLED = 2;

type Scores = FinesseScoreTable['horseFinesseScoresList'][number];

/** The horse's total, then each category; nothing when no alert speaks for or against any runner. */
export function standingsOf(
  { horseFinesseScoresList: scores }: FinesseScoreTable,
  runners: readonly FieldRunner[],
  horseId: number,
): Standing[] {
  const own = scores.find(({ HorseID }) => HorseID === horseId);
  if (!own || scores.every(hasNoAlerts)) return [];
  const scoresOf = new Map(scores.map((runner) => [runner.HorseID, runner]));
  const starters = runners.filter(isStarter);
  const isUnknown = hasNoAlerts(own);

  const place = (balance: (runner: Scores) => number) => {
    const field = inGroups(starters, ({ HorseID }) => {
      const runner = scoresOf.get(HorseID);
      return runner ? balance(runner) : 0;
    });
    const verdict = isUnknown ? undefined : verdictOf(field, horseId, balance(own));
    return { field, verdict, rivals: rivalsOf(field, horseId) };
  };
  const categories = FINESSE_CATEGORIES.map((category): Standing => {
    const { name, tab, title, score, weight } = category;
    return {
      label: title,
      icon: name,
      tab,
      block: finesseBlockOf(own, category),
      pro: own[`Plain${score}Pro`],
      con: own[`Plain${score}Con`],
      isProDoubled: own[`FinesseSettingWeight${weight}Pro`] === DOUBLED,
      isConDoubled: own[`FinesseSettingWeight${weight}Con`] === DOUBLED,
      isCounted: own[`${weight}Weight`] > 0,
      ...place((runner) => runner[`${score}Pro`] - runner[`${score}Con`]),
    };
  });
  const all: Standing = {
    label: 'totalScore',
    pro: categories.reduce((sum, { pro }) => sum + pro, 0),
    con: categories.reduce((sum, { con }) => sum + con, 0),
    isProDoubled: false,
    isConDoubled: false,
    isCounted: true,
    ...place((runner) =>
      FINESSE_CATEGORIES.reduce((sum, { score }) => sum + runner[`${score}Pro`] - runner[`${score}Con`], 0),
    ),
  };
  // It stands in the field all the same, as in the comparison of the race card.
  if (isUnknown) all.verdict = { key: 'finesseNone', tone: '' };
  return [all, ...categories];
}

/** Whether the user leaves out or doubles anything that speaks for or against a starter of the race. */
export function isWeighed(
  { horseFinesseScoresList: scores }: FinesseScoreTable,
  runners: readonly FieldRunner[],
): boolean {
  const starters = new Set(runners.filter(isStarter).map(({ HorseID }) => HorseID));
  return scores.some(
    (runner) =>
      starters.has(runner.HorseID) &&
      FINESSE_CATEGORIES.some(
        ({ score }) =>
          runner[`${score}Pro`] !== runner[`Plain${score}Pro`] ||
          runner[`${score}Con`] !== runner[`Plain${score}Con`],
      ),
  );
}

const isStarter = ({ HorseNum, Scratched }: FieldRunner) => HorseNum > 0 && !Scratched;

/** Neither for nor against it, not even some that the user leaves out. */
const hasNoAlerts = (runner: Scores) =>
  FINESSE_CATEGORIES.every((category) => !finesseBlockOf(runner, category));

function inGroups(runners: readonly FieldRunner[], balanceOf: (runner: FieldRunner) => number) {
  const groups = new Map<number, FieldRunner[]>();
  for (const runner of runners) {
    const balance = balanceOf(runner);
    groups.set(balance, [...(groups.get(balance) ?? []), runner]);
  }
  return [...groups].sort(([a], [b]) => b - a).map(([, group]) => group);
}

/**
 * Who is level with a good part of the field neither leads nor trails, though nobody may be ahead or behind; and
 * nobody is strong with nothing for it, or weak with nothing against it.
 */
function verdictOf(field: readonly FieldRunner[][], horseId: number, balance: number): Verdict | undefined {
  const index = field.findIndex((group) => group.some(({ HorseID }) => HorseID === horseId));
  if (index < 0) return undefined;
  const of = field.flat().length;
  const place = field.slice(0, index).flat().length + 1;
  const level = field[index]!.length;
  const isAlone = level === 1;
  const words = { place: Constants.isEnglish() ? nth(place) : place, of, others: level - 1 };
  if (level > 2 && level > of / 3) return { key: 'finesseLevel', ...words, tone: '' };
  const isLast = index === field.length - 1;
  const isStrong = balance > 0 && place <= Math.max(1, of / 4);
  const isWeak = balance < 0 && (isLast || place > of * 0.75);
  const tone = isStrong ? 'strong' : isWeak ? 'weak' : '';
  if (index === 0) return { key: isAlone ? 'finesseBest' : 'finesseJointBest', ...words, tone };
  if (isLast) return { key: isAlone ? 'finesseWorst' : 'finesseJointWorst', ...words, tone };
  return { key: isAlone ? 'finessePlace' : 'finesseJointPlace', ...words, tone };
}

/** A field has no twenty-first. */
const nth = (place: number) => place + (['th', 'st', 'nd', 'rd'][place] ?? 'th');

function rivalsOf(field: readonly FieldRunner[][], horseId: number): FieldRunner[] {
  const others = field.map((group) => group.filter(({ HorseID }) => HorseID !== horseId));
  const best = others.find((group) => group.length) ?? [];
  return best.length <= 2 ? best : [];
}
