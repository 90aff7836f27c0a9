/*
 * Reads the pedigree tables of horses that share a sire, a dam or both with one horse, for the
 * chosen generation and track type, and holds the result as page state. open has to run before
 * choose or reload, which rely on the params and the ancestor it stores. All three lead to
 * readRelations, which asks for one table per kind of kinship and replaces groups and relations
 * together. The reads of reload and readRelations share one LatestRequest.
 */
import { inject, Injectable } from '@angular/core';
import { type AncestorPlace, ancestorsOf, isWhole } from '#app/components/horses/pedigree/ancestors';
import { type HorsePedigreeParams, readRace } from '#app/components/horses/pedigree/comparison';
import { type PedigreePair, type PedigreeTable } from '#app/model/pedigree';
import { DbProvider } from '#app/providers/data/db';
import { TOP } from '#app/providers/data/racing-data/queries/pedigree-table';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import {
  HorsePedigreeTab,
  HorsePedigreeTableType,
  RaceCourse,
  RaceTrack,
  RaceTrackType,
} from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { groupsOf, type ResultGroup } from './pedigree-groups';

/** Horses that share ancestors with the one compared. */
export interface Relation {
  type: HorsePedigreeTableType;
  /** Key of what they share, and whose offspring they are. */
  label: string;
  ancestors: string[];
  table: PedigreeTable;
  isCut: boolean;
}

/** The relatives that the page shows: of one generation, on one kind of track. */
@Injectable()
export class Relatives {
  private readonly db = inject(DbProvider);

  horseId = 0;
  horseName = '';
  race?: RaceInfo;
  tab: HorsePedigreeTab = HorsePedigreeTab.SireAndDam;
  trackType: RaceTrackType = RaceTrackType.ShaTinTurfTrack;
  groups: ResultGroup[] = [];
  relations: Relation[] = [];
  readonly reading = new LatestRequest();

  private params!: HorsePedigreeParams;
  private ancestor!: AncestorPlace;

  async open(params: HorsePedigreeParams): Promise<void> {
    const { horse, raceInfo, ancestor } = params;
    Object.assign(this, { params, ancestor, race: raceInfo });
    this.horseId = horse.HorseID;
    this.horseName = horse.HorseName;
    // The generation doubles as an index: the same number picks the couple in readRelations and
    // the label in relation.
    this.tab = ancestor.generation;
    this.trackType = trackTypeOf(raceInfo);
    await this.readRelations();
  }

  async choose(chosen: { tab: HorsePedigreeTab } | { trackType: RaceTrackType }): Promise<void> {
    // Holds either a tab or a track type; the one that is not named keeps its value.
    Object.assign(this, chosen);
    // The old tables belong to the other choice, so they go at once, whereas reload leaves them in
    // place.
    this.relations = [];
    await this.readRelations();
  }

  /** As the data are now, names and going included. What is on screen stays until they have been read. */
  async reload(): Promise<void> {
    const { db, horseId } = this;
    const { raceDate, raceId, place } = this.params;
    const isRead = await this.reading.run(
      () =>
        Promise.all([
          db.getSire(horseId),
          db.getDam(horseId),
          db.getHorseName(horseId),
          readRace(db, raceDate, raceId),
        ]),
      ([sire, dam, name, race]) => {
        // The same place in the freshly read ancestors; tab and trackType stay as the user left
        // them.
        this.ancestor = ancestorsOf(sire, dam)[place]!;
        this.horseName = name ?? '';
        this.race = race;
      },
    );
    // The tables depend on the ancestor and race stored just above, so they are read second, and
    // only if run answers with true.
    if (isRead) await this.readRelations();
  }

  private async readRelations(): Promise<void> {
    const { db, horseId, tab, trackType, race } = this;
    const metres = race?.raceCourseDisplayed.raceDistanceDisplayedFull;
    // The first two couples go into the query whichever tab is chosen; couple is the one that the
    // tab picks.
    const [sireAndDam, grandSireAndDam] = this.ancestor.couples as [PedigreePair, PedigreePair];
    const couple = this.ancestor.couples[tab]!;
    const tableOf = (tableType: HorsePedigreeTableType) =>
      db.getHorsePedigreeTable(
        {
          sireID: couple.sire!.SireID,
          damID: couple.dam!.DamID,
          tableType,
          selectedRaceTrackType: trackType,
          selectedHorsePedigreeTab: tab,
          sireAndDam,
          grandSireAndDam,
        },
        metres,
        trackType,
        horseId,
      );
    // For a couple that isWhole turns down no table is asked for: relations becomes empty, but
    // groups is still set.
    await this.reading.run(
      () => Promise.all(isWhole(couple) ? SHOWN.map(tableOf) : []),
      (tables) => {
        this.groups = groupsOf(trackType, metres, race?.TrackCondition);
        // The tables come back in the order of SHOWN, so the index gives each its type.
        this.relations = tables.flatMap((table, i) => this.relation(SHOWN[i]!, table, couple));
      },
    );
  }

  /** None where the horse has only itself for company. */
  private relation(type: HorsePedigreeTableType, table: PedigreeTable, couple: PedigreePair): Relation[] {
    if (!table.data.some(({ HorseID }) => HorseID !== this.horseId)) return [];
    // A reload finds the earlier relation here and keeps its isCut. After choose the list is
    // empty, so a table with more than TOP rows starts out cut; one with exactly TOP rows is not
    // cut.
    const before = this.relations.find((relation) => relation.type === type);
    const { sire, dam } = couple;
    return [
      {
        type,
        label: LABELS[type]![this.tab]!,
        ancestors: [
          type === HorsePedigreeTableType.SameDam ? '' : sire!.Name,
          type === HorsePedigreeTableType.SameSire ? '' : dam!.Name,
        ].filter(Boolean),
        table,
        isCut: table.data.length > TOP && (before?.isCut ?? true),
      },
    ];
  }
}

/** In the order of the page: the nearest relatives first. */
const SHOWN = [
  HorsePedigreeTableType.SameSireAndDam,
  HorsePedigreeTableType.SameDam,
  HorsePedigreeTableType.SameSire,
];

/** By generation. */
const LABELS: Readonly<Record<number, readonly string[]>> = {
  [HorsePedigreeTableType.SameSireAndDam]: [
    'Pedigree_SameSireAndDam',
    'Pedigree_SameGrandSireAndGrandDam',
    'Pedigree_SameGreatGrandSireAndGreatGrandDam',
  ],
  [HorsePedigreeTableType.SameSire]: [
    'Pedigree_SameSire',
    'Pedigree_SameGrandSire',
    'Pedigree_SameGreatGrandSire',
  ],
  [HorsePedigreeTableType.SameDam]: [
    'Pedigree_SameDam',
    'Pedigree_SameGrandDam',
    'Pedigree_SameGreatGrandDam',
  ],
};

/** That of the race; trials at Conghua and races that nobody knows begin at Sha Tin. */
function trackTypeOf(race?: RaceInfo): RaceTrackType {
  // The course is tested before the surface: an all-weather race at Conghua gives Sha Tin turf,
  // one at Sha Tin the all-weather track.
  if (!race || race.RaceCourse === RaceCourse.RaceCourse_CongHua) return RaceTrackType.ShaTinTurfTrack;
  if (race.RaceTrack === RaceTrack.RaceTrack_AllWeather) return RaceTrackType.AllWeatherTrack;
  return race.RaceCourse === RaceCourse.RaceCourse_HappyValley
    ? RaceTrackType.HappyValleyTurfTrack
    : RaceTrackType.ShaTinTurfTrack;
}
