import { raceNow } from './clock';

/** They are out at one o'clock, and on every device soon after. */
const ALL_OUT = '13:30';

/** What stands in place of a race's tips, as a translation key: that there are none yet or, once all are out, none at all. */
export function missingTips(raceDate: string): string {
  return raceNow() < `${raceDate.slice(0, 10)} ${ALL_OUT}` ? 'One_PM_provide' : 'noTip';
}
