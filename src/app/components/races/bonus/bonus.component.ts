/*
 * Turns the bonus list into finished display lines whenever an input is set anew, so the template
 * only prints them. Entries filled into the same array later are not noticed until the host hands
 * over another list.
 */
import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Constants } from '#app/util/constants';
import { grouped } from '#app/util/helpers/texts';

export interface HorseBonus {
  /** Dollars. */
  Bonus: number;
  /** 1 to 3. */
  ImportType: number;
  HorseNum: number;
  HorseName: string;
}

/** What the runners that were imported can win on top. */
@Component({
  selector: 'bonus',
  imports: [TranslatePipe],
  template: `
    @for (line of lines; track line.horse) {
      <p>
        <b>{{ line.horse }}</b> {{ line.text | translate: { bonus: line.amount } }}
      </p>
    }
  `,
  styleUrl: './bonus.component.scss',
})
export class BonusComponent implements OnChanges {
  @Input() bonusList: readonly HorseBonus[] = [];

  protected lines: { horse: string; text: string; amount: string }[] = [];

  ngOnChanges(): void {
    // The type becomes part of the translation key, so anything outside 1 to 3 gets no line.
    const known = this.bonusList.filter(({ ImportType }) => ImportType >= 1 && ImportType <= 3);
    this.lines = known.map(({ Bonus, ImportType, HorseNum, HorseName }) => ({
      horse: `${HorseNum} ${HorseName}`,
      text: `BonusImportType${ImportType}`,
      amount: grouped(Math.round(this.calculateBonus(Bonus))),
    }));
  }

  /** Chinese counts in ten thousands. */
  calculateBonus(bonus: number): number {
    // Rounding comes after this division: 1,505,000 gives 150.5 and shows as 151 in Chinese.
    return Constants.isEnglish() ? bonus : bonus / 10_000;
  }
}
