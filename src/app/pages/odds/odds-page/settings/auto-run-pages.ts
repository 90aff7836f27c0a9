import { Constants } from '#app/util/constants';
import {
  AutomationSettingPages,
  IN_RACE_HORSE_MENU,
  OddsHotTrendTabs,
  SettingHorseTab,
} from '#app/util/enums/index';
import { ODDS_TABS } from '../odds-tabs';

/** A tab by the name that its page finds it by, and the translation keys that make up its label. */
interface RunTab {
  name: string;
  label: readonly string[];
}

/** A page that an unattended run can show. */
interface RunPage {
  page: AutomationSettingPages;
  route: string;
  label: string;
  /** Where the store has which of the tabs are ticked. */
  key: string;
  tabs: readonly RunTab[];
}

/** In the order of `AutomationSettingPages`. */
export const RUN_PAGES: readonly RunPage[] = [
  {
    page: AutomationSettingPages.RaceCard,
    route: 'race-cards',
    label: 'raceCardHeaderMobile',
    key: Constants.STORAGE_KEY_AUTOMATION_RACECARD_TABS,
    tabs: [
      { name: 'RaceCardSimple', label: ['raceCardSimple'] },
      { name: 'RaceCardDetail', label: ['detail'] },
    ],
  },
  {
    page: AutomationSettingPages.Horse,
    route: 'in-race-horse-details',
    label: 'horseDetailsHeaderMobile',
    key: Constants.STORAGE_KEY_AUTOMATION_HORSE_TABS,
    tabs: Object.values(SettingHorseTab).map((name, i) => ({ name, label: [IN_RACE_HORSE_MENU[i]!] })),
  },
  {
    page: AutomationSettingPages.Odds,
    route: 'odds-hot-trend',
    label: 'oddsTrendMobile',
    key: Constants.STORAGE_KEY_AUTOMATION_ODDS_TABS,
    tabs: ODDS_TABS.map(({ tab, label }) => ({ name: OddsHotTrendTabs[tab]!, label: [label] })),
  },
  {
    page: AutomationSettingPages.JTCombo,
    route: 'jockey-trainer',
    label: 'jockeyTrainerHeaderMobile',
    key: Constants.STORAGE_KEY_AUTOMATION_JTCOMBO_TABS,
    tabs: [
      { name: 'Jockeys', label: ['jockeyTable'] },
      { name: 'JockeyHot', label: ['jockeyTable', 'oddsTrendMobile'] },
      { name: 'JockeyPicked', label: ['jockeyTable', 'fav'] },
      { name: 'Trainers', label: ['trainerTable2'] },
      { name: 'TrainersHot', label: ['trainerTable2', 'oddsTrendMobile'] },
      { name: 'TrainersPicked', label: ['trainerTable2', 'fav'] },
    ],
  },
];
