import { type FinesseFavType, type HorseFinesseLabels } from '#app/util/enums/pros-and-cons';

type Option = string | number | null;

/** What goes into the texts of an alert: as it reads, or the raw value. */
export type FinesseOptions = Record<`Option${1 | 2 | 3 | 4 | 5}Msg`, Option> &
  Record<`Option${1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9}RawMsg`, Option>;

/** Something that speaks for or against a runner, or is worth knowing. */
export interface FinesseAlert extends FinesseOptions {
  RaceHorseID: number;
  /** Its kind: the user weighs all of a kind alike. */
  AlertID: number;
  AlertGroup: number;
  AlertType: 'Pro' | 'Con' | 'Neutral';
  /** Markup, as are the details. */
  AlertMsg: string;
  DetailMsg: string | null;
  Option1MsgID: number | null;
  Option2MsgID: number | null;
  Score: number;
  /** How often the user lets it count: 0 not at all, 1 as it is, 2 twice. */
  FSWeight: number;
  /** The same, under the name that the settings know. */
  AlertWeight: number;
  /** What the user thinks of it. */
  FavType: FinesseFavType;
  /** Not 0: there is more behind the details. */
  Action: number;
  PastRaceID: number | null;
  /** The details have no line of their own, but there is more to see. */
  isShowAlertMsgBtn: boolean;
  /** Others of its kind: they stand below it with their details alone. */
  subHorseFinesse: FinesseAlert[];
}

/** The alerts of a category. */
export interface FinesseCollection {
  label: HorseFinesseLabels;
  alertMsgs: FinesseAlert[];
}
