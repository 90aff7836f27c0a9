/*
 * Creates the table component that belongs to a StatComponent id and wires it to the page. The
 * inputs are bound as functions over the shared RaceInView and TableArrangement, so a change of
 * race or arrangement reaches the table without building it anew. Requests to pin or hide go
 * straight to the arrangement, whereas a request about a runner is passed up to the page.
 */
import {
  Directive,
  EventEmitter,
  inject,
  Input,
  inputBinding,
  type OnInit,
  outputBinding,
  Output,
  ViewContainerRef,
} from '@angular/core';
import {
  type RunnerRequest,
  type TableRequest,
} from '#app/components/statistics/statistics-table/statistics-table';
import { type StatComponent } from '#app/util/enums/index';
import { RaceInView } from '#app/providers/statistics/race-in-view/race-in-view';
import { TableArrangement } from './table-arrangement';
import { TABLES } from './tables';

/** Draws one of the twelve tables: all of them take and tell the same. */
@Directive({ selector: '[appStatTable]' })
export class StatTableDirective implements OnInit {
  private readonly container = inject(ViewContainerRef);
  private readonly race = inject(RaceInView);
  private readonly arrangement = inject(TableArrangement);

  @Input({ required: true }) appStatTable!: StatComponent;
  @Output() readonly showFavPopover = new EventEmitter<RunnerRequest>();

  /**
   * A required input is not set yet in the constructor, so the table is created here. The id is
   * taken once: changing the input later would not swap the table.
   */
  ngOnInit(): void {
    const { race, arrangement, appStatTable: id } = this;
    this.container.createComponent(TABLES[id]!, {
      bindings: [
        inputBinding('raceId', () => race.raceId),
        inputBinding('raceDistance', () => race.distance),
        inputBinding('horses', () => race.horses),
        inputBinding('selectedHorse', () => race.selectedHorse),
        inputBinding('visible', () => !arrangement.isHidden(id)),
        inputBinding('pinnedToTop', () => arrangement.isPinned(id)),
        outputBinding<RunnerRequest>('showFavPopover', (request) => this.showFavPopover.emit(request)),
        outputBinding<TableRequest>('changeOrder', () => void arrangement.changeOrder(id)),
        outputBinding<TableRequest>('toggle', () => void arrangement.toggle(id)),
      ],
    });
  }
}
