import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type HorseRecord } from '#app/components/notes/horse-records/horse-records';
import { RecordLineComponent } from '#app/components/notes/horse-records/record-line.component';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';

/** The record that the note is about, and the horse's others to go on to. */
@Component({
  selector: 'record-picker',
  imports: [AnchoredOverlayComponent, IconComponent, RecordLineComponent, TranslatePipe],
  templateUrl: './record-picker.component.html',
  styleUrl: './record-picker.component.scss',
})
export class RecordPickerComponent {
  private readonly responsive = inject(ResponsiveProvider);

  @Input({ required: true }) records!: readonly HorseRecord[];
  @Input({ required: true }) selected!: HorseRecord;
  @Output() readonly selectedChange = new EventEmitter<HorseRecord>();

  protected isOpen = false;

  /** Phones have no room to say it twice. */
  protected get isDateBelow(): boolean {
    const { race, trial } = this.selected;
    return !!(race ?? trial) && this.responsive.isMobile();
  }

  /** Runs show where in their course the open one stands; of vet records only the others are of use. */
  protected get offered(): readonly HorseRecord[] {
    return this.selected.injury ? this.records.filter((record) => record !== this.selected) : this.records;
  }

  protected choose(record: HorseRecord): void {
    this.isOpen = false;
    this.selectedChange.emit(record);
  }
}
