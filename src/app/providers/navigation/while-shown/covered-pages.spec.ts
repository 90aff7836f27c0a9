/*
 * Puts a caret into one of two pages and sends the leave event to each in turn, to see when the
 * caret is cleared.
 */
import { TestBed } from '@angular/core/testing';
import { CoveredPages } from './covered-pages';

it('takes the selection out of a page that is hidden, and out of no other', () => {
  document.body.innerHTML = '<main class="ion-page">Races</main><section class="ion-page">Odds</section>';
  const [races, odds] = document.body.children;
  // Creating the service registers its listeners on the document, so this has to come before the
  // events.
  TestBed.inject(CoveredPages);
  const selection = document.getSelection()!;
  selection.collapse(races!.firstChild, 2);

  odds!.dispatchEvent(new Event('ionViewDidLeave'));
  expect(selection.anchorNode).toBe(races!.firstChild);

  races!.dispatchEvent(new Event('ionViewDidLeave'));
  expect(selection.rangeCount).toBe(0);
});
