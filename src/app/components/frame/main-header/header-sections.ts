import { type CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { isBroadcastHighlighted } from '#app/providers/media/shows/show-day';
import { Constants } from '#app/util/constants';
import { HeaderButtonTab, HorseOrder } from '#app/util/enums/index';

/** One of the pages between which the header leads. */
export interface HeaderSection {
  tab: HeaderButtonTab;
  route: string;
  /**
   * Whether a visit has an address, and so a page, of its own. Who comes from a past race leads on from there, and finds
   * it again with Back.
   */
  opensAnew?: 'always' | 'onOtherDays';
  /** For tests that drive the app from outside. */
  id?: string;
  label: string;
  labelBox: string;
  /** The picture without its colour. */
  icon: string;
}

const { APPID_MAIN_HEADER_RACES, APPID_MAIN_HEADER_HORSES, APPID_MAIN_HEADER_ODDS } = Constants;
const { APPID_MAIN_HEADER_TIPS, APPID_MAIN_HEADER_JT } = Constants;

/** All of them, in the order of the wide header. */
export const HEADER_SECTIONS: readonly HeaderSection[] = [
  {
    tab: HeaderButtonTab.RaceCards,
    route: 'race-cards',
    id: APPID_MAIN_HEADER_RACES,
    label: 'raceCardHeaderMobile',
    labelBox: 'textBoxSize1',
    icon: 'ico-home',
  },
  {
    tab: HeaderButtonTab.HorseDetails,
    route: 'in-race-horse-details',
    opensAnew: 'always',
    id: APPID_MAIN_HEADER_HORSES,
    label: 'horseDetailsHeaderMobile',
    labelBox: 'textBoxSize2',
    icon: 'ico-horse-detail',
  },
  {
    tab: HeaderButtonTab.Odds,
    route: 'odds-hot-trend',
    opensAnew: 'onOtherDays',
    id: APPID_MAIN_HEADER_ODDS,
    label: 'oddsTrendMobile',
    labelBox: 'textBoxSize3',
    icon: 'ico-odds-trend',
  },
  {
    tab: HeaderButtonTab.Tipster,
    route: 'horse-article',
    opensAnew: 'onOtherDays',
    id: APPID_MAIN_HEADER_TIPS,
    label: 'proAnalysisMobile',
    labelBox: 'textBoxSize3',
    icon: 'ico-tips',
  },
  {
    tab: HeaderButtonTab.JockeyTrainer,
    route: 'jockey-trainer',
    opensAnew: 'always',
    id: APPID_MAIN_HEADER_JT,
    label: 'jockeyTrainerTablesMobile',
    labelBox: 'textBoxSize5',
    icon: 'ico-jockey-n-trainer',
  },
  {
    tab: HeaderButtonTab.Statistics,
    route: 'stats',
    opensAnew: 'onOtherDays',
    label: 'statHeader',
    labelBox: 'textBoxSize5',
    icon: 'ico-stat',
  },
  {
    tab: HeaderButtonTab.Broadcast,
    route: 'broadcast-content',
    label: 'BroadcastHeader',
    labelBox: 'textBoxSize6',
    icon: 'ico-broadcast',
  },
];

/** Those whose page the app has. */
export function knownSections(navParams: CustomNavParamService): HeaderSection[] {
  return HEADER_SECTIONS.filter(({ route }) => navParams.isKnownPage(route));
}

/** The narrow header has statistics before jockeys and trainers, and leaves the broadcasts to the main menu. */
export function narrowed(sections: readonly HeaderSection[]): HeaderSection[] {
  return inMenuOrder(sections).filter(({ tab }) => tab !== HeaderButtonTab.Broadcast);
}

/** As the buttons beside the main menu stand, so that nobody has to search for them again. */
export function inMenuOrder(sections: readonly HeaderSection[]): HeaderSection[] {
  const { JockeyTrainer, Broadcast } = HeaderButtonTab;
  const last: readonly HeaderButtonTab[] = [JockeyTrainer, Broadcast];
  return sections.toSorted((a, b) => last.indexOf(a.tab) - last.indexOf(b.tab));
}

/** White on the bar, blue while its page shows; orange tells that the runners stand in another order. */
export function iconOf(
  { tab, icon }: Pick<HeaderSection, 'tab' | 'icon'>,
  shown: { activeBtn: HeaderButtonTab; horseOrder: HorseOrder },
  storage: CustomStorageProvider,
): string {
  const isReordered = tab === HeaderButtonTab.HorseDetails && shown.horseOrder !== HorseOrder.Number;
  const isPointedOut = tab === HeaderButtonTab.Broadcast && isBroadcastHighlighted(storage);
  const active = isReordered ? 'orange' : 'blue';
  const colour = shown.activeBtn === tab ? active : isPointedOut ? 'yellow' : 'white';
  return `assets/img/nav_icon/${icon}-${colour}${icon === 'ico-home' ? '-mobile' : ''}.svg`;
}
