/*
 * Builds the reply with the races of the season's raceDate and their runners, named in the
 * language asked for. Races and runners come from two queries over the same day and are put
 * together by raceId in memory; a race without runners gets an empty list. The season's progress
 * is spread in last, so its fields win where names are equal.
 */
import { type RaceDayInfo, type RawRaceCard, type RawRunner } from '#protocol/race-day';
import { type Season } from '../racing/season';
import { succeeded, type CommandHandlers } from './handler';
import { languageOf, type Language } from './languages';

/** The cards of the race day. */
export const raceDay: CommandHandlers = {
  WS_CODE_GET_RACE_DAY_INFO_REQUEST: (payload, { server }): RaceDayInfo => {
    const { season } = server;
    // Read once, so that withdrawals and progress are worked out for the same moment.
    const now = server.now();
    const language = languageOf(payload, 'langName');
    const runners = runnersByRace(season, language, payload['skipDetail'] === true, now);
    const cards = raceCards(season, language);
    return {
      ...succeeded(),
      RaceCards: cards.map((card) => ({
        ...card,
        horses: runners.get(card.raceId) ?? [],
        hasP: true,
        hasQ: true,
        hasQP: true,
      })),
      ...season.progress(now),
    };
  },
};

function raceCards(
  season: Season,
  language: Language,
): Omit<RawRaceCard, 'horses' | 'hasP' | 'hasQ' | 'hasQP'>[] {
  // The day is picked by comparing text: for '2026-12-23' the upper bound is '2026-12-23 24', and
  // '2026-12-23 12:30' lies between the two. The language is a column name, which can't be a bound
  // parameter, so it must be one of the fixed Language values.
  return season.racing.all(
    `SELECT Race.ID raceId, RaceNum raceNum, ${language} raceName, substr(RaceDateTime, 1, 10) raceDate,
       substr(RaceDateTime, 12, 5) raceTime, RaceDistance raceDistance, RaceCourse raceCourse, RaceClass raceClass,
       Track raceTrack, TrackCondition raceTrackCondition
     FROM Race LEFT JOIN Message ON Message.ID = RaceNameMsgID
     WHERE RaceDateTime BETWEEN ?1 AND ?1 || ' 24' ORDER BY RaceNum`,
    season.setting('raceDate'),
  );
}

function runnersByRace(
  season: Season,
  language: Language,
  skipDetail: boolean,
  now: number,
): Map<number, RawRunner[]> {
  const details = skipDetail
    ? ''
    : `, HorseName.${language} name, Draw draw, JockeyName.${language} jockeyName, TrainerName.${language} trainerName`;
  // The LEFT JOINs keep a runner whose jockey, trainer or translated name is missing; its name is
  // then null.
  const rows = season.racing.all<RawRunner & { raceId: number }>(
    `SELECT RaceHorse.RaceID raceId, Horse.ID id, Horse.Code code, HorseNum num, Scratched scratched ${details}
     FROM Race JOIN RaceHorse ON RaceHorse.RaceID = Race.ID JOIN Horse ON Horse.ID = RaceHorse.HorseID
       LEFT JOIN Message HorseName ON HorseName.ID = HorseNameMsgID
       LEFT JOIN Jockey ON Jockey.ID = RaceHorse.JockeyID
       LEFT JOIN Message JockeyName ON JockeyName.ID = JockeyNameMsgID
       LEFT JOIN Trainer ON Trainer.ID = RaceHorse.TrainerID
       LEFT JOIN Message TrainerName ON TrainerName.ID = TrainerNameMsgID
     WHERE RaceDateTime BETWEEN ?1 AND ?1 || ' 24' AND HorseNum > 0 ORDER BY RaceHorse.RaceID, HorseNum`,
    season.setting('raceDate'),
  );
  const withdrawn = season.withdrawnRunners(now);
  const races = new Map<number, RawRunner[]>();
  for (const { raceId, ...runner } of rows) {
    // Either source is enough: the row's own flag, or the season's withdrawals, keyed '7-3' for
    // number 3 in race 7.
    const scratched = Boolean(runner.scratched) || withdrawn.has(`${raceId}-${runner.num}`);
    races.set(raceId, [...(races.get(raceId) ?? []), { ...runner, scratched }]);
  }
  return races;
}
