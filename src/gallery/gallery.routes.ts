import type { Routes } from '@angular/router';

/** The pages of the gallery build. */
export const routes: Routes = [
  {
    path: '',
    pathMatch: 'full',
    loadComponent: () => import('./widgets.page').then((m) => m.WidgetsPage),
  },
  { path: 'walk/:time', loadComponent: () => import('./walk/walk.page').then((m) => m.WalkPage) },
  { path: 'walk', loadComponent: () => import('./walk/walk.page').then((m) => m.WalkPage) },
  { path: '**', redirectTo: 'walk' },
];
