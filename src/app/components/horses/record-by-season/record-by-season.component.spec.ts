/*
 * Draws the component with a stubbed database and checks the row of the jockey's results for the
 * trainer, once with no hidden day and once with one.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { HorseStatComponent } from './record-by-season.component';

/**
 * The starts are not given but summed up: 4 + 3 + 2 + 11 = 20, the first of the cells expected
 * below.
 */
const counts = { firstPosCount: 4, secondPosCount: 3, thirdPosCount: 2, loseCount: 11 };
const horse = partOf<HorseHeader>({
  HorseID: 1,
  JockeyID: 5,
  JockeyName: 'A',
  TrainerID: 7,
  TrainerName: 'B',
});

it.each([
  ['', null],
  [', also while a day is hidden', '2026-01-14'],
])('tells what the jockey does for the trainer%s', async (_, hiddenDay) => {
  const db = {
    getHorseFormRecords: async () => [],
    // Answers only to the jockey's id followed by the trainer's; the other way round there would
    // be no counts.
    getInfoForJockeyTrainerTab: async (...ids: number[]) => (ids.join() === '5,7' ? counts : undefined),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DbProvider, useValue: db },
      { provide: ShownResults, useValue: { hiddenDay, areShown: () => true } },
    ],
  });
  const record = TestBed.createComponent(HorseStatComponent);
  record.componentRef.setInput('horse', horse);
  record.detectChanges();
  // The reads end after the first drawing, so each poll runs change detection again before it
  // counts the tables.
  await expect
    .poll(() => {
      record.detectChanges();
      return record.nativeElement.querySelectorAll('table').length;
    })
    .toBe(2);
  const rows = [...(record.nativeElement as HTMLElement).querySelectorAll('tfoot tr')];
  // No translations are loaded, so the key itself is the text to look for.
  const row = rows.find((row) => row.textContent.includes('jockeyForTrainer'))!;
  const cells = [...row.querySelectorAll('td')].map((cell) => cell.textContent.trim());
  expect(cells).toEqual(['20', '4', '3', '2', '11']);
});
