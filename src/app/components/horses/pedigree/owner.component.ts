/*
 * Hands the template the people who own a horse, in two labelled groups, along with the other
 * horses it was given. It reads no data itself: both inputs come from the parent.
 */
import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupDirective } from '#app/directives/markup.directive';
import { type NamedHorse, type PedigreeHorseInfo } from '#app/model/pedigree';
import { HorseOpener } from '#app/providers/horses/horse-opener/horse-opener';
import { Constants } from '#app/util/constants';
import { RelativeNameComponent } from './relative-name.component';

/** Whose a horse is, and what else runs in the same colours. */
@Component({
  selector: 'pedigree-owner',
  imports: [MarkupDirective, RelativeNameComponent, TranslatePipe],
  templateUrl: './owner.component.html',
  styleUrl: './owner.component.scss',
})
export class OwnerComponent {
  @Input({ required: true }) info!: PedigreeHorseInfo;
  @Input({ required: true }) horses: readonly NamedHorse[] = [];

  protected readonly opener = inject(HorseOpener);

  /**
   * Asked anew at each check instead of being stored, so a change of language is seen.
   */
  protected get isEnglish(): boolean {
    return Constants.isEnglish();
  }

  /**
   * Both groups are there even when one has no names.
   */
  protected get people() {
    const { OwnerManger, OwnerMember } = this.info;
    return [
      { label: 'ownerManagers', names: OwnerManger },
      { label: 'ownerMembers', names: OwnerMember },
    ];
  }
}
