/*
 * Checks both heirs of the race card header, and the icons, through what a host would notice: the
 * orders offered, the events emitted and the session entries left behind. The render helper
 * creates a header with a default race and writes its events, by name, into one shared list. That
 * list is emptied before each test, so an expectation covers both which events came and in what
 * order.
 */
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { SessionProvider } from '#app/providers/base/session/session';
import { ProsAndConsWeightsOpener } from '#app/providers/tips/pros-and-cons-weights-opener/pros-and-cons-weights-opener';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { HorseViewMode, OrderByType } from '#app/util/enums/index';
import { CategoryTabsResponsiveComponent } from './header-of-rows.component';
import { CategoryTabsComponent } from './header-of-boxes-and-comparison.component';
import { orderIcon } from './order-icons';
import { type RaceCardHeader } from './race-card-header';

const { RaceCardSimple, RaceCardDetail, RaceCardCompare } = HorseViewMode;
const { OrderBy_RaceResult, OrderBy_Draw, OrderBy_Odds, OrderBy_HorseNum } = OrderByType;
const { OrderBy_FinesseScore, OrderBy_FinesseJT } = OrderByType;

let told: string[];
beforeEach(() => {
  told = [];
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: CustomNavParamService, useValue: { isKnownPage: () => false } },
      { provide: ProsAndConsWeightsOpener, useValue: {} },
      { provide: WebSocketService, useValue: { systemLog: async () => undefined } },
    ],
  });
});

/**
 * The given inputs are spread after the default race card, so a test may replace it. isOver is a
 * number because changeOrder compares IsRaceEnded with 1.
 */
function render<T extends RaceCardHeader>(type: Type<T>, inputs: Record<string, unknown>, isOver = 0) {
  const header = TestBed.createComponent(type);
  const raceCard = { RaceDate: '2026-01-08', RaceTime: '21:15', IsRaceEnded: isOver, RaceNum: 5 };
  for (const [name, value] of Object.entries({ raceCard, ...inputs }))
    header.componentRef.setInput(name, value);
  // Subscribed before the first change detection, so nothing emitted from then on is missed.
  header.componentInstance.selectedOrder.subscribe((order) => told.push(OrderByType[order]!));
  header.componentInstance.viewModeEvent.subscribe((mode) => told.push(HorseViewMode[mode]!));
  header.detectChanges();
  return header.componentInstance;
}

it('offers the result only of a race that is over, and finesse orders only in the header for them', () => {
  const offered = (type: Type<RaceCardHeader>, inputs: Record<string, unknown>, isOver: number) =>
    render(type, inputs, isOver).orderByTypes.map(({ label }) => label.replace('OrderBy_', ''));
  const plain = ['Draw', 'Odds', 'Fav', 'HorseNum'];
  expect(offered(CategoryTabsResponsiveComponent, {}, 0)).toEqual(plain);
  expect(offered(CategoryTabsResponsiveComponent, {}, 1)).toEqual(['RaceResult', ...plain]);
  // The result, four plain orders, five finesse categories and the score make 11. This counts
  // orderByTypes, which keeps the categories in every view; only menuOrders leaves them out
  // outside the compare view.
  expect(offered(CategoryTabsComponent, {}, 1)).toHaveLength(11);
  const compared = offered(CategoryTabsComponent, { viewMode: RaceCardCompare }, 0);
  // The race is still open, so the result is missing and the score comes fifth, under the name it
  // has in the compare view.
  expect(compared.slice(0, 5)).toEqual([...plain, 'FinesseTips']);
});

it('goes back from the result to the order before it, or to the numbers', () => {
  const header = render(CategoryTabsResponsiveComponent, { selectedOrderBy: OrderBy_RaceResult }, 1);
  // -1 is FORMER_ORDER. With nothing stored yet it falls back to the horse numbers; the second
  // call finds the stored odds order.
  header.changeOrder(-1);
  const session = TestBed.inject(SessionProvider);
  session.put(Constants.SESSION_KEY_RACE_CARD_ORDER_PREV, OrderBy_Odds);
  header.changeOrder(-1);
  expect(told).toEqual(['OrderBy_HorseNum', 'OrderBy_Odds']);
});

it('keeps the order chosen for a race that is over, and leaves that of an open one to the page', () => {
  const session = TestBed.inject(SessionProvider);
  render(CategoryTabsResponsiveComponent, {}).changeOrder(OrderBy_Draw);
  // Both headers share one session, so the open race has to come first: this must still be empty
  // before the ended race writes its order.
  expect(session.get(Constants.SESSION_KEY_RACE_CARD_ORDER)).toBeNull();
  render(CategoryTabsResponsiveComponent, {}, 1).changeOrder(OrderBy_Draw);
  expect(session.get(Constants.SESSION_KEY_RACE_CARD_ORDER)).toBe(OrderBy_Draw);
});

// Other views cannot show a finesse category, so the order returns to the numbers before the view
// is reported. The score exists in every view and stays. In the order of the result,
// reportViewMode returns early and the host hears nothing.
it.each([
  ['a finesse category', OrderBy_FinesseJT, ['OrderBy_HorseNum', 'RaceCardSimple']],
  ['the finesse score', OrderBy_FinesseScore, ['RaceCardSimple']],
  ['the result', OrderBy_RaceResult, []],
])('leaves the compare view in the order of %s', (_, selectedOrderBy, expected) => {
  render(CategoryTabsComponent, { selectedOrderBy, viewMode: RaceCardCompare }, 1).changeViewMode(
    RaceCardSimple,
  );
  expect(told).toEqual(expected);
});

it('says nothing of a race that is not on the list, rather than of the one before', () => {
  const raceInfo = [{ RaceNum: 5, Class: 9, raceCourseDisplayed: { raceDistanceDisplayedFull: '1650' } }];
  const fixture = TestBed.createComponent(CategoryTabsResponsiveComponent);
  const show = (selectedRaceNum: number) => {
    // Without a race card ngOnChanges returns before it looks up the race, so one is set even
    // though this test is about the list.
    fixture.componentRef.setInput('raceCard', { RaceDate: '2026-01-08', RaceTime: '21:15' });
    fixture.componentRef.setInput('raceInfo', raceInfo);
    fixture.componentRef.setInput('selectedRaceNum', selectedRaceNum);
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector('.distance')?.textContent.trim();
  };
  // The same header shows race 5 and then race 6, which is not listed, so a leftover from race 5
  // would appear in the second value. No translations are loaded, so the unit shows as its key.
  expect([show(5), show(6)]).toEqual(['1650meter', undefined]);
});

// The first two rows come from the table, whose blue files end in either -blue or _blue. The score
// has no entry there, so its icon follows the view.
it.each([
  [OrderBy_HorseNum, RaceCardDetail, false, 'filterHorseNum-blue'],
  [OrderBy_Odds, RaceCardDetail, false, 'filterOdds_blue'],
  [OrderBy_FinesseScore, RaceCardDetail, true, 'filterAITips'],
  [OrderBy_FinesseScore, RaceCardCompare, false, 'finesse/tips_solid_blue'],
])('has an icon for order %i in view %i', (order, viewMode, isWhite, file) => {
  expect(orderIcon(order, viewMode, isWhite)).toBe(`assets/imgs/${file}.svg`);
});
