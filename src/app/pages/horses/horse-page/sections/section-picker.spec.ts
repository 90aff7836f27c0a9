/*
 * Mounts the section picker with a stubbed DbProvider and checks the lines, names and dots that it
 * paints. The tests go through render, which sets up the TestBed and hands back show for setting
 * inputs and lines for reading the painted text. Each test passes in its own reader of recent
 * results and so decides when that answer arrives. Lines from the database come asynchronously,
 * hence the polling. No translations are provided, so keys are expected as they stand.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { type HorseHeader } from '#app/model/horse-header';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { FormRecordsView } from '#app/providers/records/form-records-view/form-records-view';
import { UsageTrail } from '#app/providers/navigation/usage-trail/usage-trail';
import { FILTER_MODE, IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { raceToday } from '#app/util/helpers/clock';
import { HorseDetailsCategoryTabsComponent } from './section-picker.component';

const {
  FINESSE,
  SUMMARY_N_PAST_RESULT,
  TRACKWORK_RECORDS,
  INJURY_RECORDS,
  PARENTS_COMMENTS,
  STATISTICS,
  OVERSEAS_RESULT,
} = IN_RACE_HORSE_MENU;

/** Its last run was thirty days before its race, which is today. */
const horse = (HorseID: number, LastInjuryDaysBetween: number, PedigreeDistance: string) =>
  partOf<HorseHeader>({
    HorseID,
    LastInjuryDaysBetween,
    PedigreeDistance,
    RaceDate: raceToday(),
    RaceHistory: { hasDeadHeats: false, LastRaceDaysPassed: 30 },
  });

/**
 * The first two answers depend on the horse's id, so a change of horse is enough to reach another
 * branch of the readers. getInfoForRecentResultTab is added by render.
 */
const db = {
  /** Horse 3 has only had trials. */
  getNumberOfTrials: async (horseId: number) => (horseId === 3 ? 7 : 0),
  /** Horse 2 came from abroad. */
  getInfoForOverseasTab: async (horseId: number) => (horseId === 2 ? 4 : 0),
  getPlacesAbroad: async () => [2, 0, 1, 1],
  getInfoForTrackWorkTab: async () => 2,
};

function render(getInfoForRecentResultTab: (horseId: number) => Promise<number[]>, isMobile = false) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      FormRecordsView,
      { provide: DbProvider, useValue: { ...db, getInfoForRecentResultTab } },
      { provide: UsageTrail, useValue: {} },
      { provide: ResponsiveProvider, useValue: { isMobile: () => isMobile, isFlat: () => isMobile } },
    ],
  });
  const picker = TestBed.createComponent(HorseDetailsCategoryTabsComponent);
  const show = (inputs: Record<string, unknown>) => {
    // Only the inputs named here reach ngOnChanges as changes; those left out keep their earlier
    // values.
    for (const [name, value] of Object.entries(inputs)) picker.componentRef.setInput(name, value);
    picker.detectChanges();
  };
  const host = picker.nativeElement as HTMLElement;
  const lines = () => {
    // An answer that arrives only sets a field of the picker, so the view is painted again before
    // its text is read.
    picker.detectChanges();
    return [...host.querySelectorAll('.line')].map(({ textContent }) => textContent.trim());
  };
  return { picker, show, host, lines };
}

it('says of each section what it holds, never of the horse before', async () => {
  const answers = new Map<number, (places: number[]) => void>();
  const { show, lines } = render((id) => new Promise((resolve) => answers.set(id, resolve)));
  const sections = [FINESSE, SUMMARY_N_PAST_RESULT, INJURY_RECORDS, PARENTS_COMMENTS];
  show({ sections, selectedCategory: FINESSE, horse: horse(1, 0, ''), horseGradeIco: 'A' });
  show({ horse: horse(2, 12, '1200 - 1600'), horseGradeIco: '' });
  // Horse 2 is answered first and horse 1 late: its 1/1 must not replace 3/1/14, as a newer
  // reading has overtaken it.
  answers.get(2)!([3, 1, 14]);
  answers.get(1)!([1, 1]);
  await expect.poll(lines).toEqual(['--', '3/1/14', '12daysAgo', '1200 - 1600meter']);
  show({ horse: horse(3, -1, '') });
  // Another id empties the lines at once, before any answer. The grade's line is kept apart from
  // them, and is -- because the grade is still empty.
  expect(lines()).toEqual(['--', '', '', '']);
  // Without places the reader goes on to the trials, of which this horse has 7.
  answers.get(3)!([]);
  await expect.poll(lines).toEqual(['--', 'numberOfTrials', 'noRecords', '--']);
});

it('counts firsts, seconds, thirds and the runs behind them, here and abroad', async () => {
  const { show, lines } = render(async () => []);
  const [HorseFirstPosCount, HorseSecondPosCount, HorseThirdPosCount, HorseLoseCount] = [6, 7, 2, 20];
  const counts = { HorseFirstPosCount, HorseSecondPosCount, HorseThirdPosCount, HorseLoseCount };
  const sections = [STATISTICS, OVERSEAS_RESULT];
  show({ sections, selectedCategory: STATISTICS, horse: { ...horse(2, 0, ''), ...counts } });
  await expect.poll(lines).toEqual(['6-7-2-20*', '2-0-1-1']);
  // The asterisk goes once isEntryCard is set. Horse 1 has 0 races abroad, which gives noRecords
  // instead of the places.
  show({ horse: { ...horse(1, 0, ''), ...counts }, isEntryCard: true });
  await expect.poll(lines).toEqual(['6-7-2-20', 'noRecords']);
});

it('names on a phone the form records that are listed, and counts those of the horse and of the distance', async () => {
  const { picker, show, host } = render(async () => [3, 1], true);
  const view = picker.componentRef.injector.get(FormRecordsView);
  const counts = { FirstPosCount: 1, SecondPosCount: 2, ThirdPosCount: 3 };
  const record = (prefix: string, starts: number) =>
    Object.entries({ ...counts, RaceCount: starts }).map(([name, count]) => [`${prefix}${name}`, count]);
  const records = Object.fromEntries([...record('Horse', 24), ...record('HorseDistance', 9)]);
  const sections = [FINESSE, SUMMARY_N_PAST_RESULT];
  show({ sections, selectedCategory: SUMMARY_N_PAST_RESULT, horse: { ...horse(1, 0, ''), ...records } });
  const shown = () => {
    picker.detectChanges();
    return ['b', '.line'].map((part) => host.querySelector(`.chosen ${part}`)!.textContent.trim());
  };
  await expect.poll(shown).toEqual(['SUMMARY_N_PAST_RESULT', '3/1']);
  for (const [filter, name, line] of [
    [FILTER_MODE.IN_PLACE, 'IN_PLACE_FILTERED', '1-2-3/24'],
    [FILTER_MODE.SAME_DISTANCE, 'SAME_DISTANCE_FILTERED', '1-2-3/9'],
    [FILTER_MODE.SAME_JOCKEY, 'SAME_JOCKEY', ''],
  ] as const) {
    // The filter is set on the service that the picker reads, not through an input. These lines
    // come from the horse's own counts, so nothing has to be awaited.
    view.filter = filter;
    expect(shown()).toEqual([name, line]);
  }
  // The filter is still SAME_JOCKEY, but it only matters while the section of past results is
  // chosen.
  show({ selectedCategory: FINESSE });
  expect(shown()).toEqual(['FINESSE', '--']);
});

it('reports another section alone, also between two paints, and is not there when there is but one', async () => {
  const { picker, show, host } = render(async () => []);
  const told: number[] = [];
  picker.componentInstance.chosen.subscribe((section) => told.push(section));
  show({ sections: [FINESSE, INJURY_RECORDS], selectedCategory: FINESSE, horse: horse(1, 0, '') });
  const [first, second] = host.querySelectorAll('button');
  // Nothing is painted between the clicks, so the picker must remember the choice itself: the
  // first click meets the section already chosen, the second reports, the third repeats it
  // silently and the fourth reports FINESSE.
  for (const button of [first, second, second, first]) button!.click();
  expect(told).toEqual([INJURY_RECORDS, FINESSE]);
  show({ sections: [FINESSE] });
  expect(host.querySelector('button')).toBeNull();
});

it('marks the vet records when there is one since the last run', async () => {
  const { show, host, lines } = render(async () => []);
  // The race is today, so 0 days are added to the injury's: 29 is less than the 30 since the last
  // run and earns a dot, 30 is not, and -1 stands for no injury at all.
  for (const [days, dots] of [
    [29, 1],
    [30, 0],
    [-1, 0],
  ]) {
    show({ sections: [FINESSE, INJURY_RECORDS], selectedCategory: FINESSE, horse: horse(days!, days!, '') });
    await expect.poll(() => lines()[1]).toBe(days! < 0 ? 'noRecords' : `${days}daysAgo`);
    expect(host.querySelectorAll('.news').length).toBe(dots);
  }
});

it.each([
  ['marks the trackwork of a horse with a new trainer', raceToday(), 1],
  ['leaves that out for a race long past', '2025-10-01', 0],
])('%s', async (_, RaceDate, dots) => {
  const { show, host, lines } = render(async () => []);
  // A race today is 0 days away, which still counts as news; a past race gives a negative number
  // and no dot, though IsChangeTrainer is 1 in both cases.
  const moved = { ...horse(1, -1, ''), IsChangeTrainer: 1, RaceDate };
  show({ sections: [FINESSE, TRACKWORK_RECORDS], selectedCategory: FINESSE, horse: moved });
  await expect.poll(() => lines()[1]).toBe('2/3');
  expect(host.querySelectorAll('.news').length).toBe(dots);
});
