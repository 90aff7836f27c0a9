import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Only the strip knows what its tabs stand for. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Payload = any;

/** One button of a tab strip. Its strip decides which tab is active (see TabContainer). */
@Component({
  selector: 'bramwix-tab',
  templateUrl: './bramwix-tab.component.html',
  styleUrl: './bramwix-tab.component.scss',
})
export class BramwixTabComponent {
  @Input() activeBgColor = '#FFFFFF';
  @Input() activeTextColor = '#000000';
  @Input() inactiveBgColor = '#CCCCCC';
  @Input() inactiveTextColor = '#FFFFFF';
  @Input() margin = '0px 3px';
  @Input() active = false;
  /** The item that the tab stands for. */
  @Input() payload: Payload = null;
  /** On the odds board every tap is reported with the item, also on the active tab. */
  @Input() ishotTrendPage = false;

  @Output() readonly clickedTab = new EventEmitter<BramwixTabComponent>();
  @Output() readonly clickedHotTrendTab = new EventEmitter<{ horse: Payload; event: Event }>();
  /** A tap on the tab that is already active. */
  @Output() readonly dbClickedTab = new EventEmitter<{ obj: BramwixTabComponent; event: Event }>();

  clicked(event: Event): void {
    if (this.ishotTrendPage) this.clickedHotTrendTab.emit({ horse: this.payload, event });
    else if (this.active) this.dbClickedTab.emit({ obj: this, event });
    else this.clickedTab.emit(this);
  }
}
