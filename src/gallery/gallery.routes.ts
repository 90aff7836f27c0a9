/*
 * Loads the gallery's pages on demand. The router takes the first match, so the wildcard must stay
 * last, and the empty path needs full or it would match everything.
 */
import type { Routes } from '@angular/router';

/** The pages of the gallery build. */
export const routes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./widgets.page').then((m) => m.WidgetsPage),
  },
  { path: 'walk/:time', loadComponent: () => import('./walk/walk.page').then((m) => m.WalkPage) },
  { path: 'reading', loadComponent: () => import('./walk/reading.page').then((m) => m.ReadingPage) },
  { path: 'walk', loadComponent: () => import('./walk/walk.page').then((m) => m.WalkPage) },
  { path: '**', redirectTo: 'walk' },
];
