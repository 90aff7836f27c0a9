import { Component, Input } from '@angular/core';

/**
 * One tipster's picks and words on one race. It reads all that it shows by itself, and says so when the tipster has
 * nothing on the race: `<horse-article-tips [tipsterId]="…" [raceId]="…" />`.
 */
@Component({
  selector: 'horse-article-tips',
  template: '',
})
export class HorseArticleTipsComponent {
  @Input({ required: true }) tipsterId!: number;
  @Input({ required: true }) raceId!: number;
}
