import type { Routes } from '@angular/router';
import { accountRoutes } from './pages/accounts/accounts.routes';

/** One line a page, each loaded when it is first opened. */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'start-up' },
  {
    path: 'start-up',
    loadComponent: () => import('./pages/start-up/start-up.page').then((m) => m.StartUpPage),
  },
  // Each sign-out arrives under an address of its own, so that the page is built anew.
  {
    path: 'start-up/:time',
    loadComponent: () => import('./pages/start-up/start-up.page').then((m) => m.StartUpPage),
  },
  {
    path: 'race-cards',
    loadComponent: () => import('./pages/race-cards/race-cards.page').then((m) => m.RaceCardsPage),
  },
  ...accountRoutes,
  { path: '**', redirectTo: 'start-up' },
];
