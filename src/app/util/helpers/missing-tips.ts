import { raceNow } from './clock';

/** They are out at one o'clock, and on every device soon after. */
const ALL_OUT = '13:30';

/** What stands in place of a race's tips, or of a whole day's, as a translation key: that there are none yet or, once all are out, none at all. */
export function missingTips(raceDate: string, isWholeDay = false): string {
  if (raceNow() < `${raceDate.slice(0, 10)} ${ALL_OUT}`) return 'One_PM_provide';
  return isWholeDay ? 'noTipsOfDay' : 'noTip';
}
