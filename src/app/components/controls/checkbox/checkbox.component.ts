import { Component, EventEmitter, Input, type OnChanges, Output } from '@angular/core';

/** A tick box with its label as content; where the label stands elsewhere, `label` names it for screen readers. */
@Component({
  selector: 'bramwix-checkbox',
  templateUrl: './checkbox.component.html',
  styleUrl: './checkbox.component.scss',
})
export class BramwixCheckboxComponent implements OnChanges {
  @Input() checked = false;
  @Input() disabled = false;
  /** Ignores taps but keeps the normal pictures. */
  @Input() disabledClickAction = false;
  @Input() checkedImg = './assets/imgs/ico-tickbox.svg';
  @Input() disabledImg = './assets/imgs/ico-tickbox-grey.svg';
  @Input() unCheckedImg = './assets/imgs/ico-tickbox-grey.svg';
  @Input() label = '';

  @Output() readonly checkedChange = new EventEmitter<boolean>();

  chkBoxImg = this.getCheckboxImg();

  ngOnChanges(): void {
    this.chkBoxImg = this.getCheckboxImg();
  }

  getCheckboxImg(): string {
    if (this.disabled) return this.disabledImg;
    if (this.checked) return this.checkedImg;
    return this.unCheckedImg || './assets/imgs/ico-tickbox-non.svg';
  }

  updateCheckbox(_event?: Event): void {
    if (this.disabled || this.disabledClickAction) return;
    this.checked = !this.checked;
    this.checkedChange.emit(this.checked);
  }
}
