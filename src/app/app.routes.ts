/*
 * Maps addresses to pages and decides which of them need a signed-in member. The member pages
 * stand in a list of their own, and the guard membersOnly is put on all of them in one place,
 * where the full table is built. Start-up and blank are imported directly, while the member pages
 * are split off and loaded at their first visit. Whatever matches no route ends at start-up.
 */
import type { Routes } from '@angular/router';
import { accountRoutes } from './pages/account/account.routes';
import { BlankPage, onTheWayOnly } from './pages/lifecycle/blank/blank.page';
import { StartUpPage } from './pages/lifecycle/start-up/start-up.page';
import { membersOnly } from './pages/lifecycle/way-in/way-in';
import { Fetched } from './util/fetched';

/** Where a member starts. */
export const raceCards = new Fetched(() =>
  import('./pages/races/race-cards/race-cards.page').then((m) => m.RaceCardsPage),
);

/** The pages that show a member's data. One line a page, each loaded when it is opened. */
const memberRoutes: Routes = [
  {
    path: 'race-cards',
    // A page that was fetched ahead is returned as it is, without a promise to wait for; otherwise
    // the fetch starts now.
    loadComponent: () => raceCards.value ?? raceCards.fetch(),
  },
  {
    path: 'entry-cards',
    // The import has to stay dynamic: a static import of the page from the starting code would
    // pull it into the first download.
    loadComponent: () => import('./pages/races/entry-cards/entry-cards.page').then((m) => m.EntryCardsPage),
  },
  {
    path: 'in-race-horse-details/:time',
    // The time is a required segment: 'in-race-horse-details' alone matches nothing here and is
    // sent to start-up. A new value makes a new address, and with it a page of its own instead of
    // the one already open.
    loadComponent: () => import('./pages/horses/horse-page/horse.page').then((m) => m.InRaceHorseDetailsPage),
  },
  // Each visit has an address of its own; the plain one shows the latest trials.
  ...['barrier-trial', 'barrier-trial/:time'].map((path) => ({
    path,
    // The router has no optional segments, so one page takes two routes: 'barrier-trial' does not
    // match 'barrier-trial/5'. Both load the same module.
    loadComponent: () =>
      import('./pages/records/barrier-trials/barrier-trials.page').then((m) => m.BarrierTrialPage),
  })),
  {
    path: 'race-history-n-dividend/:time',
    loadComponent: () =>
      import('./pages/results/race-results/race-results.page').then((m) => m.RaceHistoryNDividendPage),
  },
  {
    path: 'horse-pedigree-popover/:time',
    loadComponent: () =>
      import('./pages/horses/relatives/relatives.page').then((m) => m.HorsePedigreePopoverPage),
  },
  {
    path: 'trackwork-calendar-info/:time',
    loadComponent: () =>
      import('./pages/records/trackwork-legend/trackwork-legend.page').then(
        (m) => m.TrackworkCalendarInfoPage,
      ),
  },
  // The plain ones are about the meeting of the race cards; another day has an address of its own.
  ...['stats', 'stats/:time'].map((path) => ({
    path,
    // Both forms start with 'stats', which is the part that the test of the counted pages
    // compares.
    loadComponent: () =>
      import('./pages/statistics/statistics-page/statistics.page').then((m) => m.StatsPage),
  })),
  {
    path: 'stat-jockey-draw-popup/:time',
    loadComponent: () =>
      import('./pages/statistics/races-behind-a-figure/jockey-draw-records.page').then(
        (m) => m.StatJockeyDrawPopupPage,
      ),
  },
  {
    path: 'stat-quinella-combo-records/:time',
    loadComponent: () =>
      import('./pages/statistics/races-behind-a-figure/pair-records.page').then(
        (m) => m.StatQuinellaComboRecordsPage,
      ),
  },
  {
    path: 'jockey-trainer/:time',
    loadComponent: () =>
      import('./pages/statistics/jockeys-and-trainers/jockeys-and-trainers.page').then(
        (m) => m.JockeyTrainerPage,
      ),
  },
  // The plain one is the section of the header; over what one reads, each visit has an address of its own.
  ...['horse-article', 'horse-article/:time'].map((path) => ({
    path,
    loadComponent: () => import('./pages/tips/tips-page/tips.page').then((m) => m.HorseArticlePage),
  })),
  {
    path: 'tipster-profile/:time',
    loadComponent: () =>
      import('./pages/tips/tipster-profile/tipster-profile.page').then((m) => m.RaceCardTipsterProfilePage),
  },
  {
    path: 'tipster-text/:time',
    loadComponent: () => import('./pages/tips/tipster-text/tipster-text.page').then((m) => m.TipsterTextPage),
  },
  {
    path: 'finesse-settings/:time',
    loadComponent: () =>
      import('./pages/tips/pros-and-cons-weights/pros-and-cons-weights.page').then(
        (m) => m.FinesseSettingsPage,
      ),
  },
  {
    path: 'inbox',
    // Without a time there is one address for the page, so opening it again from itself is no new
    // navigation by default.
    loadComponent: () => import('./pages/notices/inbox/inbox.page').then((m) => m.InboxPage),
  },
  {
    path: 'guide-chance',
    loadComponent: () =>
      import('./pages/help/bet-combinations/bet-combinations.page').then((m) => m.GuideChancePage),
  },
  {
    path: 'icon-info',
    loadComponent: () => import('./pages/help/icon-legend/icon-legend.page').then((m) => m.IconInfoPage),
  },
  {
    path: 'sticker',
    loadComponent: () => import('./pages/help/stickers/stickers.page').then((m) => m.StickerPage),
  },
  {
    path: 'sticker-preview',
    // Whole segments are compared, so 'sticker' does not catch 'sticker-preview' and the order of
    // the two is free.
    loadComponent: () =>
      import('./pages/help/sticker-preview/sticker-preview.page').then((m) => m.StickerPreviewPage),
  },
  {
    path: 'sticker-tutorial',
    loadComponent: () =>
      import('./pages/help/sticker-tutorial/sticker-tutorial.page').then((m) => m.StickerTutorialPage),
  },
  {
    path: 'edit-racing-notes/:time',
    loadComponent: () =>
      import('./pages/notes/note-editor/note-editor.page').then((m) => m.EditRacingNotesPage),
  },
  {
    path: 'setting',
    loadComponent: () => import('./pages/settings/settings-page/settings.page').then((m) => m.SettingPage),
  },
  {
    path: 'user-preference',
    loadComponent: () => import('./pages/settings/profile/profile.page').then((m) => m.UserPreferencePage),
  },
  {
    path: 'user-preference-delete',
    loadComponent: () =>
      import('./pages/settings/delete-account/delete-account.page').then((m) => m.UserPreferenceDeletePage),
  },
  {
    path: 'racing-alert/:time',
    loadComponent: () =>
      import('./pages/notes/racing-alert/racing-alert.page').then((m) => m.RacingAlertPage),
  },
  ...['odds-hot-trend', 'odds-hot-trend/:time'].map((path) => ({
    path,
    loadComponent: () => import('./pages/odds/odds-page/odds.page').then((m) => m.OddsHotTrendPage),
  })),
  {
    path: 'update-app',
    // Being in this list, the page is guarded like the rest: it opens for members only.
    loadComponent: () =>
      import('./pages/lifecycle/new-version/new-version.page').then((m) => m.NewVersionPage),
  },
  {
    path: 'broadcast',
    loadComponent: () =>
      import('./pages/media/shows-on-the-web/shows-on-the-web.page').then((m) => m.BroadcastPage),
  },
  {
    path: 'broadcast-content',
    loadComponent: () => import('./pages/media/shows/shows.page').then((m) => m.BroadcastContentPage),
  },
];

/**
 * The first match wins, so the wildcard has to stay last: a route after it would never be reached.
 * Start-up has no guard, which lets the wildcard lead there without going round in circles. A new
 * page added to memberRoutes gets its guard by the map below; one added directly here has to bring
 * its own.
 */
export const routes: Routes = [
  { path: 'start-up', component: StartUpPage },
  // Each sign-out arrives under an address of its own, so that the page is built anew.
  { path: 'start-up/:time', component: StartUpPage },
  { path: 'blank', component: BlankPage, canActivate: [onTheWayOnly] },
  ...accountRoutes,
  // Also for those who cannot sign in.
  {
    path: 'contact-us',
    // Kept out of memberRoutes because the map there would put the guard on it.
    loadComponent: () => import('./pages/help/contact-us/contact-us.page').then((m) => m.ContactUsPage),
  },
  ...memberRoutes.map((route) => ({ ...route, canActivate: [membersOnly] })),
  { path: '**', redirectTo: 'start-up' },
];
