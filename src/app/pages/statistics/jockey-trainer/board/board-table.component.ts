import { Component, EventEmitter, Input, Output } from '@angular/core';
import { type Entry } from '#app/providers/data/racing-data/queries/races';
import { type BoardRow, type BoardRunner } from './board-row';

/** What a tap asks for: something beside the element that was tapped. */
export interface BoardRequest<T> {
  of: T;
  anchor: Element;
}

/** How much a cell tells: the header's `selectedFilter`, and the short form of a phone. */
export const BoardView = { Simple: 0, Records: 1, Odds: 2, Short: 3 } as const;
export type BoardView = (typeof BoardView)[keyof typeof BoardView];

/** The board of jockeys or trainers. Head and first column stay in sight. */
@Component({
  selector: 'board-table',
  template: '',
})
export class BoardTableComponent {
  /** In the order to be shown. */
  @Input({ required: true }) rows: readonly BoardRow[] = [];
  /** The columns, and where the first of them stands among the races of the meeting. */
  @Input({ required: true }) races: readonly Entry[] = [];
  @Input() firstRace = 0;
  @Input({ required: true }) view: BoardView = BoardView.Simple;
  @Input({ required: true }) isSuper = false;
  @Input({ required: true }) isEntryCard = false;

  @Output() readonly runnerTapped = new EventEmitter<BoardRequest<BoardRunner>>();
  @Output() readonly personTapped = new EventEmitter<BoardRequest<BoardRow>>();

  /** New odds stand on the runners' records. */
  followOdds(): void {}
}
