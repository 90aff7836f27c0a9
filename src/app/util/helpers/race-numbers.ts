/** What the helpers read of a stored race card. */
interface StoredRaceCard {
  raceId: number;
  raceNum: number;
}

export function getRaceNum(raceCards: readonly StoredRaceCard[], raceId: number): number | undefined {
  return raceCards.find((race) => race.raceId === raceId)?.raceNum;
}

export function getRaceId(raceCards: readonly StoredRaceCard[], raceNum: number): number | undefined {
  return raceCards.find((race) => race.raceNum === raceNum)?.raceId;
}
