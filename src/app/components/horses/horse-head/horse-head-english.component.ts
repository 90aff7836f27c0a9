import { Component } from '@angular/core';
import { HORSE_HEAD_PARTS, HorseHead } from './horse-head';

/** The head of a horse's page in English, where names are long. It is looked at in each pass, as its boxes of odds are. */
@Component({
  selector: 'in-race-horse-detail-header-eng',
  imports: HORSE_HEAD_PARTS,
  templateUrl: './horse-head.html',
  styleUrl: './horse-head.scss',
  host: { class: 'english' },
})
export class InRaceHorseDetailHeaderEngComponent extends HorseHead {
  protected readonly isEnglish = true;
}
