import { inject, Injectable } from '@angular/core';
import { DbProvider } from '#app/providers/data/db';
import { type TipsterOfDay } from '#app/providers/data/racing-data/queries/tipsters-of-day';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { tipsterGroupOf } from '#app/util/helpers/tipsters';
import { LatestRequest } from '#app/util/latest-request';

/** A part of the list under a head of its own. */
export interface TipsterSection {
  /** Translation key; the favourites need none. */
  name: string;
  /** What the group says of itself; empty for the user's own sections. */
  description: string;
  tipsters: readonly TipsterOfDay[];
}

/** Who writes about the meeting: those whom the user follows, then group by group, and the hidden ones last. */
@Injectable()
export class TipstersOfDay {
  private readonly db = inject(DbProvider);
  readonly reading = new LatestRequest();

  all: readonly TipsterOfDay[] = [];
  sections: readonly TipsterSection[] = [];
  /** The list has been read, if only to be found empty. */
  isRead = false;

  /** What shows stays until the new list is there. */
  read(raceDate: string): Promise<boolean> {
    return this.reading.run(
      () => Promise.all([this.db.getTipstersOfDay(raceDate), this.db.getTipsterGroupDesc()]),
      ([tipsters, descriptions]) => {
        this.isRead = true;
        this.all = tipsters;
        this.sections = sectionsOf(
          tipsters,
          new Map(descriptions.map((row) => [row.Tipster, row.Description])),
        );
      },
    );
  }

  find(tipsterId: number): TipsterOfDay | undefined {
    return this.all.find((tipster) => tipster.tipsterId === tipsterId);
  }

  /** Whose words to begin with. */
  firstOn(raceId: number): TipsterOfDay | undefined {
    return this.all.find(({ raceIds }) => raceIds.includes(raceId)) ?? this.all[0];
  }
}

/** The first id of each group, under which the group's description is kept. */
const GROUPS = [
  { name: 'tipsterExperts', from: 1 },
  { name: 'tipsterMedia', from: 50 },
  { name: 'tipsterMembers', from: 100 },
];

function sectionsOf(
  tipsters: readonly TipsterOfDay[],
  descriptions: ReadonlyMap<number, string>,
): TipsterSection[] {
  const { FAV, NORMAL, HIDE } = TIPSTER_FAV_TYPE;
  const of = (favType: TIPSTER_FAV_TYPE) => tipsters.filter((tipster) => tipster.favType === favType);
  const groups = GROUPS.map(({ name, from }, i) => ({
    name,
    description: descriptions.get(from) ?? '',
    tipsters: of(NORMAL).filter(({ tipsterId }) => tipsterGroupOf(tipsterId) === i),
  }));
  return [
    { name: '', description: '', tipsters: of(FAV) },
    ...groups,
    { name: 'hiddenTipsters', description: '', tipsters: of(HIDE) },
  ].filter((section) => section.tipsters.length);
}
