/*
 * Gathers all that is known of a horse's descent in parallel reads and puts it into a single
 * object, so that the template has either the whole family or none. Another horse or race clears
 * that object before it loads; updated data or a changed language load without clearing. A chosen
 * ancestor is then handed to the comparison, together with the race that was read along with the
 * family.
 */
import { Component, ElementRef, inject, Input, type OnChanges, type SimpleChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type HorseHeader } from '#app/model/horse-header';
import { type NamedHorse, type PedigreeHorseInfo, type Sire } from '#app/model/pedigree';
import { DbProvider } from '#app/providers/data/db';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { PageOpener } from '#app/providers/navigation/page-or-dialog/page-or-dialog';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { MajorVictoryGroupLevel } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { type AncestorPlace, ancestorsOf, isWhole } from './ancestors';
import { type HorsePedigreeParams, readRace } from './comparison';
import { OwnerComponent } from './owner.component';
import { type Fact, type FactGroup, factsOf, offspringOf } from './pedigree-facts';

/**
 * The result of one load, replaced as a whole. The facts, offspring and ancestors are derived from
 * the records read with them, so they must not be updated singly.
 */
interface Family {
  info: PedigreeHorseInfo | null;
  facts: FactGroup[];
  sire: Sire | null;
  offspring: Fact[];
  ancestors: AncestorPlace[];
  sameOwner: NamedHorse[];
  race?: RaceInfo;
}

/** Where a horse comes from, what its sire's offspring do, and whose it is. An ancestor leads to its other offspring. */
@Component({
  selector: 'pedigree',
  imports: [NotReadComponent, OwnerComponent, TranslatePipe],
  templateUrl: './pedigree.component.html',
  styleUrl: './pedigree.component.scss',
})
export class PedigreeComponent implements OnChanges {
  private readonly db = inject(DbProvider);
  private readonly pages = inject(PageOpener);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input({ required: true }) horse!: HorseHeader;
  /** "YYYY-MM-DD" of the race that the page is about. */
  @Input({ required: true }) raceDate!: string;

  protected family?: Family;
  /** Keeps the place of the former horse's until the next one's is there. */
  protected height = 0;
  protected readonly reading = new LatestRequest();
  protected readonly isWhole = isWhole;
  protected readonly MajorVictoryGroupLevel = MajorVictoryGroupLevel;

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.load());
  }

  ngOnChanges({ horse }: SimpleChanges): void {
    const { HorseID, RaceID } = this.horse;
    const former: HorseHeader | undefined = horse?.previousValue;
    // The race counts as well as the horse, since it is read with the family: the same horse in
    // another race loads again. A new date alone does not.
    if (!horse || (former?.HorseID === HorseID && former.RaceID === RaceID)) return;
    // Has to be measured before the family is cleared, while the former content is still drawn.
    this.height = this.element.offsetHeight;
    this.family = undefined;
    void this.load();
  }

  protected async load(): Promise<void> {
    const { db, raceDate } = this;
    const { HorseID, RaceID } = this.horse;
    await this.reading.run(
      () =>
        Promise.all([
          db.getPedigreeHorseInfo(HorseID),
          db.getSire(HorseID),
          db.getMajorVictory(HorseID),
          db.getDam(HorseID),
          db.getSameOwnerHorses(HorseID),
          readRace(db, raceDate, RaceID),
        ]),
      ([info, sire, victories, dam, sameOwner, race]) => {
        // The victories are read apart from the sire and hung on his record. The first ancestor is
        // that same object, so it carries them too. Without a sire they are dropped.
        if (sire) sire.MajorVictoryList = victories;
        // Unknown parents still give their places, with no ancestor in them, so the indexes stay
        // the same for every horse.
        const ancestors = ancestorsOf(sire, dam);
        this.family = {
          info,
          facts: factsOf(info),
          sire,
          offspring: offspringOf(sire),
          ancestors,
          sameOwner,
          race,
        };
      },
    );
  }

  /**
   * Needs a loaded family. The place is an index into its ancestors: 0 is the sire, 1 the sire's
   * own sire. The race may be undefined if that day's lists do not have it.
   */
  protected async compare(place: number): Promise<void> {
    const { raceDate, family } = this;
    const { HorseID, HorseName, RaceID: raceId } = this.horse;
    const horsePedigreeParams: HorsePedigreeParams = {
      horse: { HorseID, HorseName },
      raceId,
      raceDate,
      raceInfo: family!.race,
      ancestor: family!.ancestors[place]!,
      place,
    };
    await this.pages.open('horse-pedigree-popover', { horsePedigreeParams });
  }
}
