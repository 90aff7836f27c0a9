import { TIPSTER_FAV_TYPE, TipsterGroup } from '#app/util/enums/tips';

const NO_ICON = 'assets/imgs/noTipsterIcon.svg';

interface Preferred {
  tipsterId: number;
  favType: TIPSTER_FAV_TYPE;
  /** Place in the user's own order. */
  seq: number;
  tipsterOrder: number;
}

/** The order of tipsters everywhere: those whom the user follows, then as the server lists them, the hidden ones last. */
export function byPreference(a: Preferred, b: Preferred): number {
  const isMoved = a.favType !== TIPSTER_FAV_TYPE.NORMAL;
  return (
    GROUPS.indexOf(a.favType) - GROUPS.indexOf(b.favType) ||
    (isMoved ? a.seq - b.seq : 0) ||
    a.tipsterOrder - b.tipsterOrder ||
    a.tipsterId - b.tipsterId
  );
}

const GROUPS = [TIPSTER_FAV_TYPE.FAV, TIPSTER_FAV_TYPE.NORMAL, TIPSTER_FAV_TYPE.HIDE];

export function tipsterGroupOf(tipsterId: number): TipsterGroup {
  if (tipsterId < 50) return TipsterGroup.Expert;
  return tipsterId < 100 ? TipsterGroup.Media : TipsterGroup.Member;
}

/** Tipsters beyond the first three whose list icon ships with the app. */
const SHIPPED = [5, 50, 100, 101];

export function getTipsterIcon(tipsterId: number, suffix = ''): string {
  const isShipped = tipsterId <= 3 || SHIPPED.includes(tipsterId);
  return isShipped ? `assets/imgs/tipster${tipsterId}list${suffix}.png` : NO_ICON;
}
