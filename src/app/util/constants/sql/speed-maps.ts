/*
 * Reads a race's speed article, its text in the current language.
 */
import { textOf } from './names';

/** Binds the race. */
export function SQL_SPEED_ARTICLE(): string {
  return `SELECT ImgUrl, ${textOf('SpeedArticle.TextMsgID')} AS Text FROM SpeedArticle WHERE RaceID = ?`;
}
