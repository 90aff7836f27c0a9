import type { Routes } from '@angular/router';

/** The pages of the gallery build. The widgets' own page is the first one: "" opens it. */
export const routes: Routes = [
  { path: 'walk', loadComponent: () => import('./walk/walk.page').then((m) => m.WalkPage) },
  { path: '**', redirectTo: 'walk' },
];
