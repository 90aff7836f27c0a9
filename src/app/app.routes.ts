import type { Routes } from '@angular/router';

/** One line a page, each loaded when it is first opened. */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'start-up' },
  {
    path: 'start-up',
    loadComponent: () => import('./pages/start-up/start-up.page').then((m) => m.StartUpPage),
  },
  { path: '**', redirectTo: 'start-up' },
];
