import { type PedigreeColumn } from '#protocol/pedigree-counts';
import { type MajorVictoryGroupLevel } from '#app/util/enums/index';

/** A horse in a family tree, with its own parents as far as the tree goes. */
interface Relative {
  Name: string;
  /** As "IRE". */
  Country: string | null;
  YearOfBirth: number | null;
  Sire?: Stallion;
  Dam?: Mare;
}

export interface Stallion extends Relative {
  SireID: number;
}

export interface Mare extends Relative {
  DamID: number;
}

export interface MajorVictory {
  TopRaceName: string;
  GroupLevel: MajorVictoryGroupLevel;
}

/** A horse's sire, with what its offspring did. */
export interface Sire extends Stallion {
  /** Null or -1 when nobody counted. */
  G1Winners: number | null;
  StakeWinners: number | null;
  /** Metres; either end may be missing. */
  SiblingBestDistanceMin: number | null;
  SiblingBestDistanceMax: number | null;
  SiblingBestDistanceWinnerPercent: number | null;
  MajorVictoryList?: MajorVictory[];
}

/** Two ancestors of one generation, as far as they are known. Their offspring are compared. */
export interface PedigreePair {
  sire?: Stallion;
  dam?: Mare;
}

/** Where a horse comes from, what it cost and whose it is. */
export interface PedigreeHorseInfo {
  CountryOfOrigin: string | null;
  HorseColour: string | null;
  ImportType: string | null;
  /** A `PedigreeGrowth`. */
  PedigreeGrowthRaw: number | null;
  /** Metres. */
  PedigreeMinDistance: number | null;
  PedigreeMaxDistance: number | null;
  PedigreeTrackAffnity: string;
  /** Hong Kong dollars; -1 where it was not sold. */
  YearlingPrice: number;
  TwoYearOldPrice: number;
  AuctionPrice: number;
  OwnerName: string | null;
  OwnerManger: string[];
  OwnerMember: string[];
  /** May hold markup. */
  OverseasInfo: string | null;
}

/** A horse that leads to its own page, when there is a race to open it with. */
export interface NamedHorse {
  HorseID: number;
  HorseName: string;
  /** Null without one. */
  HorseRating: number | null;
  /** A `HorseRetiredType`, or 0 in training. */
  Retired: number;
  /** 1 when it ran, or is to run. */
  HasFormRecords: number;
}

/** By distance and by going, on one kind of track. */
export type PedigreeCounts = Record<PedigreeColumn, number>;

export interface PedigreeRow extends NamedHorse, PedigreeCounts {
  /** From 1. */
  Rank: number;
}

/** The best come first. */
export interface PedigreeTable {
  data: PedigreeRow[];
}
