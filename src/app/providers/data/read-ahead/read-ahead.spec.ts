/*
 * Checks that a run of ReadAhead halts after the key during which its page is left, and finishes
 * once the page is entered again.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { painted } from '#app/util/painted';
import { ReadAhead } from './read-ahead';

it('leaves the databases to the page that covers its own, and goes on when that shows again', async () => {
  document.body.innerHTML = '<main class="ion-page"></main>';
  const page = document.querySelector('main')!;
  TestBed.configureTestingModule({
    providers: [ReadAhead, { provide: ElementRef, useValue: new ElementRef(page) }],
  });
  const read: number[] = [];
  const done = TestBed.inject(ReadAhead).run([1, 2, 3], async (key) => {
    read.push(key);
    if (key === 2) page.dispatchEvent(new Event('ionViewWillLeave'));
  });
  await vi.waitFor(() => expect(read).toEqual([1, 2]));
  // Three paints would be enough for a run that does not wait to load key 3, so an unchanged list
  // shows that it stands still.
  for (let frame = 0; frame < 3; frame++) await painted();
  expect(read).toEqual([1, 2]);

  page.dispatchEvent(new Event('ionViewWillEnter'));
  await done;
  expect(read).toEqual([1, 2, 3]);
});
