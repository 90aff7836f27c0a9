/*
 * Numbers the pages and tabs that the automatic walk can visit. AutomationPages and
 * AutomationSettingPages run in the same order, so a number fits both: 1 is HorseDetails and
 * Horse.
 */
import { listed, type CodeOf } from './enum';

// The automatic walk through chosen pages and tabs.

export const AutomationPages = listed('RaceCard', 'HorseDetails', 'Odds', 'JockeyTrainer');
export type AutomationPages = CodeOf<typeof AutomationPages>;

export const AutomationSettingPages = listed('RaceCard', 'Horse', 'Odds', 'JTCombo');
export type AutomationSettingPages = CodeOf<typeof AutomationSettingPages>;

export const AutomationHorseTab = listed(
  'Finesse',
  'FormRecords',
  'Trackwork',
  'Veterinary',
  'Pedigree',
  'Statistics',
  'Overseas',
);

export const AutomationJTTab = listed(
  'Jockey',
  'JockeyHot',
  'JockeyPicked',
  'Trainer',
  'TrainerHot',
  'TrainerPicked',
);

/**
 * These are texts, not numbers, and some differ from the list above: 'FormRecord' here is
 * 'FormRecords' there, so one cannot be looked up in the other unchanged.
 */
export const SettingHorseTab = {
  Finesse: 'Finesse',
  FormRecord: 'FormRecord',
  Trackwork: 'Trackwork',
  Veterinary: 'Veterinary',
  Pedigree: 'Pedigree',
  Statistics: 'Statistics',
  Overseas: 'Overseas',
} as const;
export type SettingHorseTab = keyof typeof SettingHorseTab;

export const SettingJTTab = {
  Jockeys: 'Jockeys',
  JockeyHot: 'JockeyHot',
  JockeyPicked: 'JockeyPicked',
  Trainers: 'Trainers',
  TrainersHot: 'TrainersHot',
  TrainersPicked: 'TrainersPicked',
} as const;
export type SettingJTTab = keyof typeof SettingJTTab;
