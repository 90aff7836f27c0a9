import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NoteMarks } from '#app/providers/notes/note-marks/note-marks';
import { type HorseRecord } from './horse-records';

/** A record in one line: enough to know it by, and whether something is noted on it. */
@Component({
  selector: 'record-line',
  imports: [TranslatePipe],
  templateUrl: './record-line.component.html',
  styleUrl: './record-line.component.scss',
  host: { 'data-fits-row': '' },
})
export class RecordLineComponent {
  protected readonly marks = inject(NoteMarks);

  @Input({ required: true }) record!: HorseRecord;
  @Input() hasDate = true;
}
