import { type FinesseAlert } from '#app/model/pros-and-cons';
import { FinesseFavType } from '#app/util/enums/pros-and-cons';

export interface Reaction {
  reaction: FinesseFavType;
  /** Picture. */
  icon: string;
  /** Translation key. */
  label: string;
}

const { LIKE, FAV, DISLIKE, HATE } = FinesseFavType;

const FOR: readonly Reaction[] = [
  { reaction: LIKE, icon: 'ico-like-pop-big', label: 'alertLiked' },
  { reaction: FAV, icon: 'ico-heart-pop-big', label: 'alertLoved' },
];
const AGAINST: readonly Reaction[] = [
  { reaction: DISLIKE, icon: 'ico-dislike-pop-big', label: 'alertDisliked' },
  { reaction: HATE, icon: 'ico-black-heart-pop-big', label: 'alertHated' },
];

/** By the code that is stored; nothing for an alert that the user has said nothing of. */
export const REACTIONS: readonly (Reaction | undefined)[] = [undefined, ...FOR, ...AGAINST];

/** What the user may think of an alert: the milder one first. */
export const reactionsTo = (type: FinesseAlert['AlertType']): readonly Reaction[] =>
  type === 'Pro' ? FOR : AGAINST;
