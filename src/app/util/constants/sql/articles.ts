/** Texts of a race's tipsters. Binds the race, then the tipsters, if the list is to hold only some of them. */
export function SQL_GET_RACE_ARTICLE_FINESSES(tipsterIDs?: readonly number[] | null): string {
  const onlyThese = tipsterIDs?.length ? `AND Tipster IN (${tipsterIDs.map(() => '?').join(',')})` : '';
  return `
    SELECT Tipster, TipsterName, TipsterName_ZH_CN, TipsterName_EN, Text, Text_ZH_CN
    FROM RacePredictionArticleText
    WHERE RaceID = ? ${onlyThese}
    ORDER BY RacePredictionArticleText.Tipster`;
}
