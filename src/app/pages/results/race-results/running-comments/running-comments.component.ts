import { Component, Input } from '@angular/core';

/** How each horse ran, in words. */
@Component({
  selector: 'run-comments',
  template: '',
})
export class RunCommentsComponent {
  @Input({ required: true }) raceID = -1;
  /** The horse to mark; -1 for none. */
  @Input() horseID = -1;
}
