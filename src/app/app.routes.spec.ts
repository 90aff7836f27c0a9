/*
 * Compares the page names that analytics counts with the app's routes.
 */
import { expect, it } from 'vitest';
import { AnalyticsPageNames } from '#app/util/enums/index';
import { routes } from './app.routes';

it('has every page that is counted when it opens', () => {
  // 'stats/:time' becomes 'stats', as the names carry no parameter.
  const pages = routes.map(({ path }) => path!.split('/')[0]);
  expect(Object.keys(AnalyticsPageNames).filter((name) => !pages.includes(name))).toEqual([]);
});
