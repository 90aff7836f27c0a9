import { Component, Input } from '@angular/core';

/** The leader's time for each section of a race, or up to its end, under one name. */
@Component({
  selector: 'leader-times',
  host: { 'data-fits-row': '' },
  template: `
    <h3 data-fits>{{ label }}</h3>
    <ol>
      @for (time of times; track $index) {
        <li>
          @if (time) {
            <span data-fits>{{ time }}</span>
            @if (differences) {
              <small data-fits>{{ differences[$index] && '[' + differences[$index] + ']' }}</small>
            }
          }
        </li>
      }
    </ol>
  `,
  styleUrl: './leader-times.component.scss',
})
export class LeaderTimesComponent {
  @Input({ required: true }) label = '';
  /** One for each section that a race can have; null for those that this one lacks. */
  @Input({ required: true }) times: readonly (string | null)[] = [];
  /** To the usual times, where they are to be shown. They keep their room while they are looked for. */
  @Input() differences?: readonly string[];
}
