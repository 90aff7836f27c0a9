/*
 * Draws one runner's line in the comparison table and opens the details behind it. When an input
 * changes, the names, grades and medal are worked out once from the horse and kept in fields for
 * the template. The score cells come ready-made from the table and are used again when a score is
 * tapped, to choose the tab that opens on the horse's page.
 */
import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RestOfTapsDirective } from '#app/directives/taps-beside-buttons.directive';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { HorseOpener } from '#app/providers/horses/horse-opener/horse-opener';
import { Constants } from '#app/util/constants';
import { CONS } from '#app/util/constants/pros-and-cons-categories';
import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { OddsLinkDirective } from '#app/components/odds/odds-link/odds-link.directive';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';
import { HorseLinkDirective } from '#app/components/horses/horse-link/horse-link.directive';
import { AlertMarkComponent } from '#app/components/notes/alert-mark/alert-mark.component';
import { MarkPopover } from '#app/components/runners/mark-popover/open-mark-popover';
import { HorseFrameComponent } from '#app/components/runners/horse-row-frame/horse-row-frame.component';
import { LiveRunner } from '#app/components/runners/live-runner';
import { type FinesseCell } from './comparison-columns';

/** One runner of the comparison: who it is, what speaks for and against it, and its odds. */
@Component({
  selector: 'finesse-line',
  imports: [
    AlertMarkComponent,
    HorseFrameComponent,
    HorseLinkDirective,
    OddsLinkDirective,
    RestOfTapsDirective,
    RunnerOddsComponent,
    TranslatePipe,
  ],
  templateUrl: './comparison-line.component.html',
  styleUrl: './comparison-line.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ComparisonLineComponent extends LiveRunner implements OnChanges {
  private readonly favPopover = inject(MarkPopover);
  private readonly opener = inject(HorseOpener);

  @Input({ required: true }) horse!: RaceCardHorse;
  @Input({ required: true }) cells: readonly FinesseCell[] = [];
  @Input() isEnglish = false;
  @Input() isResultShown = false;
  @Input() hasTips = false;

  protected jockey = '';
  protected trainer = '';
  /** Letters; empty without a grade. */
  protected grade = '';
  protected tipsGrade = '';
  protected medal?: string;

  /**
   * Angular calls this only when an input gets a new value or reference. A field changed inside
   * the same horse object leaves the derived texts as they were.
   */
  ngOnChanges(): void {
    const { horse, isEnglish } = this;
    // English names are long: the surname says it.
    this.jockey = (isEnglish ? horse.JockeyNameAbbv : horse.JockeyName) || '--';
    this.trainer = isEnglish ? horse.TrainerNameAbbv : horse.TrainerName;
    this.grade = returnGrade(horse.AlertTotalGrade);
    // Without tips the grade is blanked, whatever the horse still carries.
    this.tipsGrade = this.hasTips ? returnGrade(horse.TipsGrade) : '';
    // Places count from 1 and the images from 0: place 1 takes image 0. A missing place gives
    // index -1, and that, like a place beyond the list, leaves the medal undefined.
    this.medal = this.isResultShown
      ? Constants.raceSmallMedalImages[(horse.FinishPlace ?? 0) - 1]
      : undefined;
  }

  protected async mark(): Promise<void> {
    await this.favPopover.open(this.horse);
  }

  /** What a score is made of: that against the runner when it was tapped itself, or when it is the only one. */
  protected showFinesse({ tab, block, con }: FinesseCell, isAgainst: boolean): void {
    // With con 3, a tap on the score against opens tab + CONS. With con 0 there is nothing to show
    // on that side, so the same tap falls back to block, as does every tap on the score for the
    // runner.
    const selectedFinesseTab = isAgainst && con ? tab + CONS : block;
    const { RaceID: raceId, HorseID: horseId } = this.horse;
    const selectedCategory = IN_RACE_HORSE_MENU.FINESSE;
    void this.opener.open({ raceId, horseId, isInRace: true, selectedCategory, selectedFinesseTab });
  }
}

/**
 * 0 and a missing grade both give the empty string, so no icon is looked up for them.
 */
function returnGrade(grade?: number): string {
  return grade ? Util.getGradeIcon(grade) : '';
}
