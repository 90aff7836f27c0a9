import { expect, it } from 'vitest';
import { control } from './support/control';
import { openDevice } from './support/device';
import { pageTime } from './support/page-time';
import { now } from './support/server';
import { atTheRaces, signIn } from './support/sign-in';

it('scrolls a notice of the server once, in the language of the reader', async () => {
  const { page } = await openDevice({ language: 'EN' });
  await signIn(page);
  await page.evaluate(`localStorage['value.lang'] = '${now()} "ZH_TW"'`);
  await page.reload();
  await atTheRaces(page);

  await control('notice', 'Race 5 starts late', '第5場延遲開跑');
  const notice = page.locator('.marquee-text');
  await notice.waitFor();
  expect((await notice.innerText()).trim()).toBe('第5場延遲開跑');
  const run = await notice.evaluate((element) => element.getAnimations()[0]!.effect!.getComputedTiming());
  expect(run.iterations).toBe(1);
  expect(run.endTime).toBeGreaterThan(4000);
  await notice.waitFor({ state: 'detached' });
  await pageTime(page, 300);
  expect(await notice.count()).toBe(0);
});
