import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { rowMarkOf } from '#app/components/runners/horse-row-frame/swipe-to-mark';
import { type HorseHeader } from '#app/model/horse-header';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { DbProvider } from '#app/providers/data/db';
import { FormRecordsView } from '#app/providers/records/form-records-view/form-records-view';
import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { FormRecordsBarComponent } from './form-records-bar.component';
import { filteredForm, lineOfGrade, readSectionLines, type SectionLine } from './section-lines';

/**
 * Chooses the section of a horse's page, and says of each in one line what it holds: as tabs on a tablet, as a menu on
 * a phone. The page owns the choice. What it puts inside stands at the end of the tabs.
 */
@Component({
  selector: 'horse-details-category-tabs',
  imports: [
    AnchoredOverlayComponent,
    FormRecordsBarComponent,
    IconComponent,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  templateUrl: './section-picker.component.html',
  styleUrl: './section-picker.component.scss',
})
export class HorseDetailsCategoryTabsComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly view = inject(FormRecordsView);

  /** Those that the horse has; of one alone there is nothing to choose. */
  @Input({ required: true }) sections: readonly IN_RACE_HORSE_MENU[] = [];
  @Input({ required: true }) selectedCategory?: IN_RACE_HORSE_MENU;
  /** Read anew, it is another record. */
  @Input({ required: true }) horse?: HorseHeader;
  /** Letter of the horse's finesse grade, if it has one. */
  @Input() horseGradeIco = '';
  @Input() isEntryCard = false;
  @Output() readonly chosen = new EventEmitter<IN_RACE_HORSE_MENU>();

  protected readonly names = IN_RACE_HORSE_MENU;
  protected readonly stars = [1, 2, 3];
  private lines: ReadonlyMap<IN_RACE_HORSE_MENU, SectionLine> = new Map();
  private gradeLine = lineOfGrade('');
  private forms: ReturnType<typeof filteredForm> = new Map();
  protected isOpen = false;
  private readonly reading = new LatestRequest();
  private horseId?: number;

  ngOnChanges({ selectedCategory: _, horseGradeIco: grade, ...changes }: SimpleChanges): void {
    const { db, sections, horse, isEntryCard } = this;
    if (grade) this.gradeLine = lineOfGrade(this.horseGradeIco);
    if (horse?.HorseID !== this.horseId) this.lines = new Map();
    this.horseId = horse?.HorseID;
    if (horse) this.forms = filteredForm(horse);
    if (!horse || sections.length < 2) return this.reading.drop();
    if (!Object.keys(changes).length) return;
    void this.reading.run(
      () => readSectionLines(db, sections, horse, isEntryCard),
      (lines) => (this.lines = lines),
    );
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  /** Then the page has the choice of records scroll away with them. */
  protected get isFlat(): boolean {
    return this.responsive.isFlat();
  }

  /** On a phone, that of the records that are listed. */
  protected get chosenName(): string {
    return this.form?.name ?? this.names[this.selectedCategory!]!;
  }

  protected get chosenLine(): SectionLine | undefined {
    return this.form ? this.form.line : this.lineOf(this.selectedCategory!);
  }

  protected lineOf(section: IN_RACE_HORSE_MENU): SectionLine | undefined {
    return section === this.names.FINESSE ? this.gradeLine : this.lines.get(section);
  }

  private get form() {
    const isForm = this.selectedCategory === this.names.SUMMARY_N_PAST_RESULT;
    return isForm ? this.forms.get(this.view.filter) : undefined;
  }

  /** A class with the colour of a favourite. */
  protected get tint(): string {
    return this.horse ? rowMarkOf(this.horse).tint : '';
  }

  protected choose(section: IN_RACE_HORSE_MENU): void {
    this.isOpen = false;
    if (section === this.selectedCategory) return;
    this.selectedCategory = section;
    this.chosen.emit(section);
  }
}
