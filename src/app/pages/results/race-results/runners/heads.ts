/** A column: its place in the row, "wide" where only tablets have room for it, and the word above it, a translation key. */
export type Head = readonly [cell: string, label: string];

const RUNNER: readonly Head[] = [
  ['place', 'finishPlace'],
  ['silks', 'raceColour'],
  ['horse', 'horse'],
];

/** The columns of all views of a result, by category: results, sectional times, comments, incident report. */
export const HEADS: readonly (readonly Head[])[] = [
  [
    ...RUNNER,
    ['people', 'jockeyAndTrainerShort'],
    ['weight wide', 'rowWeight'],
    ['body wide', 'rowBody'],
    ['rating wide', 'rowRating'],
    ['gear wide', 'rowGear'],
    ['draw', 'rowDraw'],
    ['positions', 'runOrderShort'],
    ['margin', 'loseLength'],
    ['last', 'lastSectionShort'],
    ['finish', 'finishTime'],
    ['odds', 'OrderBy_Odds'],
    ['more', ''],
  ],
  [
    ...RUNNER,
    ['positions', 'runOrderShort'],
    ['section1', 'firstSection'],
    ['section2', 'secondSection'],
    ['section3', 'thirdSection'],
    ['section4', 'fourthSection'],
    ['section5', 'fifthSection'],
    ['section6', 'sixthSection'],
  ],
  [...RUNNER, ['people', 'jockey'], ['gear', 'rowGear'], ['comment', 'runComments']],
  [...RUNNER, ['comment', 'raceReportShortForm']],
];
