import { LANG_NAME } from '#app/util/constants/running';

/** Texts of a race's tipsters. Binds the race, then the tipsters, if the list is to hold only some of them. */
export function SQL_GET_RACE_ARTICLE_FINESSES(tipsterIDs?: readonly number[] | null): string {
  const onlyThese = tipsterIDs?.length ? `AND Tipster IN (${tipsterIDs.map(() => '?').join(',')})` : '';
  return `
    SELECT Tipster, TipsterName, TipsterName_ZH_CN, TipsterName_EN, Text, Text_ZH_CN
    FROM RacePredictionArticleText
    WHERE RaceID = ? ${onlyThese}
    ORDER BY RacePredictionArticleText.Tipster`;
}

/** What the tipsters write about a race, in the order in which they are listed. Binds the race. */
export function SQL_RACE_ANALYSES(): string {
  const name = { ZH_TW: 'TipsterName', ZH_CN: 'TipsterName_ZH_CN', EN: 'TipsterName_EN' }[LANG_NAME];
  const text = LANG_NAME === 'ZH_CN' ? 'Text_ZH_CN' : 'Text';
  return `
    SELECT Tipster, ${name} AS TipsterName, ${text} AS Text, Top, VideoUrl, VideoLength
    FROM RacePredictionArticleText WHERE RaceID = ? ORDER BY TipsterOrder, Tipster`;
}
