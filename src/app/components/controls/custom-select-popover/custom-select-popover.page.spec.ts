/*
 * Draws the list with a repeated option and checks which rows are marked and what reaches the
 * callback.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomSelectPopoverPage } from './custom-select-popover.page';

it('marks the current choice and hands every tapped option to the opener', () => {
  const list = TestBed.createComponent(CustomSelectPopoverPage<string>);
  const taken: string[] = [];
  list.componentInstance.options = ['10', '20', '20'];
  list.componentInstance.selected = '20';
  list.componentInstance.callback = (option) => taken.push(option);
  list.detectChanges();
  const rows = [...list.nativeElement.querySelectorAll('button')] as HTMLButtonElement[];
  // Both rows with "20" count as pressed, as the mark goes by value and not by position.
  expect(rows.map((row) => row.getAttribute('aria-pressed'))).toEqual(['false', 'true', 'true']);
  rows[0]!.click();
  rows[1]!.click();
  // The current choice is handed over like the others.
  expect(taken).toEqual(['10', '20']);
  expect(list.componentInstance.selected).toBe('20');
});
