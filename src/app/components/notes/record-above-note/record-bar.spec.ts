/*
 * Tests the behaviour of `RecordBar` through the bar for past races, with its real template. The
 * helper gathers both outputs in one list, so the tests check their order as well as their values.
 * Announcements come asynchronously, which is why the tests wait for the fixture to be stable
 * before they compare.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type UserNotesType } from '#app/model/racing-notes';
import { RACING_NOTES_TYPE, ReminderColorType } from '#app/util/enums/notes';
import { HorseFormRecordBarComponent } from './past-race-bar.component';

/**
 * The lists are empty but present, since `raceCells` runs at each change of inputs and calls
 * `some` on the odds.
 */
const race = {
  raceCourseDisplayed: {},
  alHorseGear: [],
  displayTopThreeHorses: [],
  displayDeadHeat: [],
  selfSectionTimeList: [],
  shortCommentList: [],
  progressiveOdds: [],
  runningPositionExceptLast: '',
} as unknown as HorseFormRecord;

const { None, Red } = ReminderColorType;
const note = (UserNotesID: number | null, ColorType: ReminderColorType | null) =>
  ({ UserNotesID, ColorType }) as UserNotesType;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
});

/** The bar, and all that it tells its host. */
function open(noteTypes: Record<string, UserNotesType>) {
  const bar = TestBed.createComponent(HorseFormRecordBarComponent);
  const told: string[] = [];
  // Subscribed before the first change detection, so no announcement is missed. The enum is read
  // backwards, from number to name.
  bar.componentInstance.selectedRacingNotesType.subscribe((type) => told.push(RACING_NOTES_TYPE[type]!));
  bar.componentInstance.loadRaceNoteInfo.subscribe(({ HorseName }) => told.push(HorseName));
  bar.componentRef.setInput('noteTypes', noteTypes);
  // Both inputs are set before the one check, so a new index arrives together with its record.
  const show = (HorseName: string, index: number) => {
    bar.componentRef.setInput('horseFormRecord', { ...race, HorseName });
    bar.componentRef.setInput('selectedHorseIndex', index);
    bar.detectChanges();
  };
  return { bar, told, show };
}

// A kind counts as coloured if neither its ID nor its colour is null. `None` is a colour in that
// sense, so a stored note with it still wins over the first kind.
it.each([
  ['nothing noted', {}, 'RaceDate'],
  ['both coloured', { racedate: note(1, Red), winnerhorse: note(2, Red) }, 'RaceDate'],
  ['the first three coloured', { racedate: note(1, null), winnerhorse: note(2, Red) }, 'WinnerHorse'],
  ['a colour that is not stored', { winnerhorse: note(null, Red) }, 'RaceDate'],
  ['a stored note whose colour is none', { winnerhorse: note(2, None) }, 'WinnerHorse'],
])('begins with what the user has coloured: %s', async (_, noteTypes, expected) => {
  const { bar, told, show } = open(noteTypes);
  show('Reef Butler', 0);
  await bar.whenStable();
  expect(told).toEqual([expected, 'Reef Butler']);
});

it('tells of the record taken up last alone, and of nothing when the record alone changes', async () => {
  const { bar, told, show } = open({});
  show('Reef Butler', 0);
  show('Compass Ranger', 1);
  await bar.whenStable();
  // The index stays 1, so Angular reports no change of it and `ngOnChanges` of the base returns
  // before announcing anything.
  show('Over Lion Rock', 1);
  await bar.whenStable();
  expect(told).toEqual(['RaceDate', 'Compass Ranger']);
});

it('chooses the kind of note by a tap, the inner field for itself', async () => {
  const { bar, told, show } = open({});
  show('Reef Butler', 0);
  await bar.whenStable();
  // Empties the very array that the subscriptions push to, leaving out what taking up the record
  // has announced.
  told.length = 0;
  const fields = [...(bar.nativeElement as HTMLElement).querySelectorAll('kind-of-note > button')];
  for (const field of fields) (field as HTMLElement).click();
  // If the tap on the inner field also reached the outer one, a third entry would follow.
  expect(told).toEqual(['RaceDate', 'WinnerHorse']);
});
