import type { Routes } from '@angular/router';
import { accountRoutes } from './pages/account/account.routes';
import { StartUpPage } from './pages/lifecycle/start-up/start-up.page';

/** One line a page, each but the first loaded when it is opened. */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'start-up' },
  { path: 'start-up', component: StartUpPage },
  // Each sign-out arrives under an address of its own, so that the page is built anew.
  { path: 'start-up/:time', component: StartUpPage },
  {
    path: 'race-cards',
    loadComponent: () => import('./pages/races/race-cards/race-cards.page').then((m) => m.RaceCardsPage),
  },
  ...accountRoutes,
  { path: '**', redirectTo: 'start-up' },
];
