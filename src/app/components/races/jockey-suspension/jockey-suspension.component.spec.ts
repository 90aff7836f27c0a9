/*
 * Runs the suspension list against a stubbed database that answers with one fixed map. Each test
 * renders through the same helper, sets races as the host would, and reads the texts from the
 * page. Language is global state, so the test that changes it also puts it back.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { Constants } from '#app/util/constants';
import { JockeySuspensionComponent } from './jockey-suspension.component';

const jockey = (JockeyID: number, JockeyName: string, JockeyAbbrName: string) => ({
  ...{ JockeyID, JockeyName, JockeyAbbrName },
});
/**
 * B stands before A to show that blocks keep the order of the map. The last abbreviation has two
 * characters, so no single character of that name equals it.
 */
const suspended = new Map([
  ['B', [jockey(26, '高志高', '高'), jockey(28, '溫德禮', '禮')]],
  ['A', [jockey(27, '秦國棟', '棟樑')]],
]);

async function render() {
  const getJockeySuspensions = vi.fn().mockResolvedValue(suspended);
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DbProvider, useValue: { getJockeySuspensions } }],
  });
  const fixture = TestBed.createComponent(JockeySuspensionComponent);
  const show = async (...raceIds: number[]) => {
    fixture.componentRef.setInput(
      'races',
      raceIds.map((RaceID) => ({ RaceID })),
    );
    // The first pass hands over the races and starts the read, the wait lets it settle, and the
    // second pass draws the outcome.
    fixture.detectChanges();
    await fixture.whenStable();
    fixture.detectChanges();
  };
  const element: HTMLElement = fixture.nativeElement;
  const texts = (selector: string) => [...element.querySelectorAll(selector)].map((part) => part.textContent);
  return { getJockeySuspensions, show, texts };
}

it('marks every character that stands for a jockey, in the blocks of the query', async () => {
  const { getJockeySuspensions, show, texts } = await render();
  await show();
  expect(getJockeySuspensions).not.toHaveBeenCalled();
  await show(71, 72);
  // Only the first race of the day is asked for, and the empty list before it asked nothing.
  expect(getJockeySuspensions.mock.calls).toEqual([[71]]);
  expect(texts('h3')).toEqual(['suspendedForLonger', 'suspendedToday']);
  expect(texts('section:first-child li').length).toBe(2);
  // The first name holds its abbreviation twice and both are marked; the third name adds none.
  expect(texts('.JockeyNameAbbr')).toEqual(['高', '高', '禮']);
});

it('stays as it was when the suspensions cannot be read', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const { getJockeySuspensions, show, texts } = await render();
  await show(71);
  getJockeySuspensions.mockRejectedValue(new Error('disk'));
  await show(81);
  // All three jockeys of the first read are still there after the second one failed.
  expect(texts('li').length).toBe(3);
  error.mockRestore();
});

it('writes English names whole', async () => {
  Constants.setLanguage('EN');
  const { show, texts } = await render();
  await show(71);
  expect(texts('.suspensionJockeyColEng').length).toBe(3);
  expect(texts('.suspensionJockeyCol')).toEqual([]);
  Constants.setLanguage(Constants.LANG_ZH_TW);
});
