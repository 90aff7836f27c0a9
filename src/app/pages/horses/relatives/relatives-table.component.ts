import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, type OnChanges, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RelativeNameComponent } from '#app/components/horses/pedigree/relative-name.component';
import { type PedigreeRow, type PedigreeTable } from '#app/model/pedigree';
import { TOP } from '#app/providers/data/racing-data/queries/pedigree-table';
import { type ResultGroup } from './pedigree-groups';

interface Cell {
  group: string;
  isToday: boolean;
  /** "1-0-2" */
  places: string;
  starts: number;
  hasWon: boolean;
  hasPlaced: boolean;
}

/** How the relatives of a horse ran, by distance and by going: first, second and third places of so many starts. */
@Component({
  selector: 'horse-pedigree-table',
  imports: [NgTemplateOutlet, RelativeNameComponent, TranslatePipe],
  templateUrl: './relatives-table.component.html',
  styleUrl: './relatives-table.component.scss',
})
export class HorsePedigreeTableComponent implements OnChanges {
  @Input({ required: true }) horsePedigree!: PedigreeTable;
  @Input({ required: true }) groups: readonly ResultGroup[] = [];
  /** The horse that the others are compared with. */
  @Input({ required: true }) horseId!: number;
  @Input() isTopTenHorsesFiltered = false;
  @Output() readonly showHorseDetails = new EventEmitter<PedigreeRow>();

  protected rows: { horse: PedigreeRow; cells: Cell[] }[] = [];

  ngOnChanges(): void {
    const { data } = this.horsePedigree;
    const own = data.findIndex(({ HorseID }) => HorseID === this.horseId);
    // Behind the first ten, the horse itself follows them; in the whole list it stands in its place.
    const shown = this.isTopTenHorsesFiltered
      ? data.slice(0, own < TOP ? TOP : TOP + 1)
      : [...data].sort((a, b) => a.Rank - b.Rank);
    this.rows = shown.map((horse) => ({ horse, cells: this.groups.map((group) => cellOf(horse, group)) }));
  }
}

function cellOf(horse: PedigreeRow, { group, isToday }: ResultGroup): Cell {
  const places = [horse[`${group}_W`], horse[`${group}_Q`], horse[`${group}_P`]];
  const placed = places.reduce((sum, count) => sum + count, 0);
  const starts = placed + horse[`${group}_L`];
  return { group, isToday, places: places.join('-'), starts, hasWon: places[0]! > 0, hasPlaced: placed > 0 };
}
