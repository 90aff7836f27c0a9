import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  type DoCheck,
  EventEmitter,
  inject,
  Input,
  Output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { InSight } from '#app/components/odds/in-sight';
import { type OverseasIcons } from '#app/components/odds/odds-list/overseas-icons';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { TipsterPicksComponent } from '#app/components/tips/tipster-pick/tipster-picks.component';
import { type TipsterTip } from '#app/model/tipster-tips';
import { type ArticleParams } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';

/**
 * Whom the tipsters pick in one race, in the order given and without those whom the user has hidden. Face and name
 * lead to who somebody is, the arrow to the words behind the picks.
 */
@Component({
  selector: 'race-card-horse-article',
  imports: [IconComponent, TipsterFaceComponent, TipsterPicksComponent, TranslatePipe],
  templateUrl: './tips-on-race.component.html',
  styleUrl: './tips-on-race.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RaceCardHorseArticleComponent implements DoCheck {
  private readonly changes = inject(ChangeDetectorRef);
  private readonly sight = new InSight(() => this.changes.detectChanges());
  private readonly profiles = inject(TipsterProfileOpener);

  @Input({ required: true }) tipsterTipsList: readonly TipsterTip[] = [];
  /** By runner number, see `overseasIcons`. */
  @Input() icons?: OverseasIcons;
  /** Some want to see the replay first: no medals for them. */
  @Input() isResultShown = true;

  /** The words behind a tip are wanted. */
  @Output() readonly articleChosen = new EventEmitter<ArticleParams>();

  protected readonly TIPSTER_FAV_TYPE = TIPSTER_FAV_TYPE;

  /** The picks follow their runners' odds and marks. Below the fold of the screen, that can wait. */
  ngDoCheck(): void {
    if (this.sight.isOn) this.changes.markForCheck();
  }

  protected openProfile({ tipsterId, raceId }: TipsterTip): void {
    void this.profiles.open({ tipsterId, raceId });
  }

  protected get shown(): TipsterTip[] {
    return this.tipsterTipsList.filter(({ favType }) => favType !== TIPSTER_FAV_TYPE.HIDE);
  }
}
