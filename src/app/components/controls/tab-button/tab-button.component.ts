import { Component, EventEmitter, Input, Output } from '@angular/core';

/** One button of a tab strip, for an item `T`. Its strip decides which tab is active (see TabContainer). */
@Component({
  selector: 'bramwix-tab',
  templateUrl: './tab-button.component.html',
  styleUrl: './tab-button.component.scss',
})
export class BramwixTabComponent<T> {
  @Input() activeBgColor = '#FFFFFF';
  @Input() activeTextColor = '#000000';
  @Input() inactiveBgColor = '#CCCCCC';
  @Input() inactiveTextColor = '#FFFFFF';
  @Input() margin = '0px 3px';
  @Input() active = false;
  /** The item that the tab stands for. */
  @Input() payload!: T;
  /** On the odds board every tap is reported with the item, also on the active tab. */
  @Input() ishotTrendPage = false;

  @Output() readonly clickedTab = new EventEmitter<BramwixTabComponent<T>>();
  @Output() readonly clickedHotTrendTab = new EventEmitter<{ horse: T; event: Event }>();
  /** A tap on the tab that is already active. */
  @Output() readonly dbClickedTab = new EventEmitter<{ obj: BramwixTabComponent<T>; event: Event }>();

  clicked(event: Event): void {
    if (this.ishotTrendPage) this.clickedHotTrendTab.emit({ horse: this.payload, event });
    else if (this.active) this.dbClickedTab.emit({ obj: this, event });
    else this.clickedTab.emit(this);
  }
}
