import {
  ChangeDetectionStrategy,
  Component,
  Input,
  type OnChanges,
  signal,
  type SimpleChanges,
} from '@angular/core';
import { TintedOdds, type RunnerWithOdds } from './tinted-odds';

/** One runner's live odds in one pool. */
@Component({
  selector: 'runner-odds',
  template: `<div>
    <span [class]="tint()">{{ text() }}</span>
  </div>`,
  styleUrl: './runner-odds.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RunnerOddsComponent implements OnChanges {
  /** The host's own record. Its odds change in place: the host is a `LiveRunner`, which has them followed. */
  @Input({ required: true }) runner!: RunnerWithOdds;
  @Input({ required: true }) pool!: 'Win' | 'Place';

  protected readonly text = signal('');
  protected readonly tint = signal('');
  private odds = new TintedOdds();

  ngOnChanges({ runner }: SimpleChanges): void {
    // Another runner's odds are no change.
    if (runner) this.odds = new TintedOdds();
    this.follow();
  }

  /** Shows the odds as they are now. */
  follow(): void {
    this.odds.follow(this.runner, this.pool);
    this.text.set(this.odds.text);
    this.tint.set(this.odds.mark);
  }
}
