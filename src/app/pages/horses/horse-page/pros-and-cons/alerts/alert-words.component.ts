import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  Input,
  type OnChanges,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type FinesseAlert } from '#app/model/pros-and-cons';

/** More details than that fold up behind the first. */
const AT_ONCE = 2;

/** What an alert says: its headline, then the details, of which some lead to a past race. */
@Component({
  selector: 'alert-words',
  imports: [IconComponent, MarkupDirective, TranslatePipe],
  templateUrl: './alert-words.component.html',
  styleUrl: './alert-words.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertWordsComponent implements OnChanges {
  @Input({ required: true }) alert!: FinesseAlert;
  /** The alert, or the one of its kind, whose details were tapped. */
  @Output() readonly opened = new EventEmitter<FinesseAlert>();

  protected details: readonly FinesseAlert[] = [];
  protected isUnfolded = false;

  ngOnChanges(): void {
    const { alert } = this;
    this.details = [alert, ...alert.subHorseFinesse].filter(hasDetail);
  }

  protected get shown(): readonly FinesseAlert[] {
    return this.isLong && !this.isUnfolded ? this.details.slice(0, 1) : this.details;
  }

  protected get isLong(): boolean {
    return this.details.length > AT_ONCE;
  }
}

/** Some servers write a missing value as a word. */
const hasDetail = ({ DetailMsg }: FinesseAlert) => !!DetailMsg && !/\bnull\b/.test(DetailMsg);
