/*
 * Renders the English panel for one bare past race and looks at which figures get a present value
 * beside them. The clock is fixed while the horse's race day varies around it. Weight and body
 * weight are compared until that day is over, the rating in each case.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { afterEach, expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseHeader } from '#app/model/horse-header';
import { partOf } from '#app/providers/data/testing/part-of';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { RecordActions } from '#app/providers/records/record-actions/record-actions';
import { ResultsOpener } from '#app/providers/results/results-opener/results-opener';
import { setRaceNow } from '#app/util/helpers/clock';
import { ZoomingPopupEngComponent } from './enlarged-record-english.component';

/**
 * The gear has to be an array even when empty, because the base joins it into one text.
 */
const record = partOf<HorseFormRecord>({
  runningPositionExceptLast: '',
  alHorseGear: [],
  selfSectionTimeList: [],
  shortCommentList: [],
  displayTopThreeHorses: [],
  displayDeadHeat: [],
});
const horse = partOf<HorseHeader>({
  HorseName: 'Reef Butler',
  Weight: 126,
  HorseWeight: 1175,
  HorseRating: 86,
});

afterEach(() => setRaceNow());

it.each([
  ['today', '2026-01-14', ['rowWeight', 'rowRating', 'rowBody']],
  ['still to come', '2026-01-18', ['rowWeight', 'rowRating', 'rowBody']],
  ['over', '2026-01-11', ['rowRating']],
])('compares a race with what the horse has now: its race is %s', (_, RaceDate, expected) => {
  // Days are compared as text: 2026-01-11 sorts before 2026-01-14 and counts as over, while
  // 2026-01-14 itself does not.
  setRaceNow('2026-01-14 20:41:00');
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: NoteMarks, useValue: { of: () => undefined } },
      ...[NotesOpener, RecordActions, ResultsOpener].map((provide) => ({ provide, useValue: {} })),
    ],
  });
  const panel = TestBed.createComponent(ZoomingPopupEngComponent);
  // Going through setInput makes ngOnChanges run on detectChanges; plain assignment would leave
  // the figures empty.
  panel.componentRef.setInput('horseFormRecord', record);
  panel.componentRef.setInput('horse', { ...horse, RaceDate });
  panel.componentRef.setInput('note', {});
  panel.detectChanges();
  const compared = (panel.nativeElement as HTMLElement).querySelectorAll('div:has(> .now) > dt');
  // No translations are loaded, so the translate pipe gives back the keys themselves.
  expect([...compared].map((name) => name.textContent)).toEqual(expected);
});
