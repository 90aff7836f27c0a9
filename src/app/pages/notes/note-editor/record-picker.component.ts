import { Component, EventEmitter, Input, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { type HorseRecord } from '#app/components/notes/records-to-note/records-to-note';
import { RecordLineComponent } from '#app/components/notes/records-to-note/record-line.component';

/** The record that the note is about, and the horse's others to go on to. */
@Component({
  selector: 'record-picker',
  imports: [AnchoredOverlayComponent, IconComponent, RecordLineComponent, TranslatePipe],
  templateUrl: './record-picker.component.html',
  styleUrl: './record-picker.component.scss',
})
export class RecordPickerComponent {
  @Input({ required: true }) records!: readonly HorseRecord[];
  @Input({ required: true }) selected!: HorseRecord;
  @Output() readonly selectedChange = new EventEmitter<HorseRecord>();

  protected isOpen = false;

  protected choose(record: HorseRecord): void {
    this.isOpen = false;
    this.selectedChange.emit(record);
  }
}
