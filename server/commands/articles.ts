/*
 * Serves the tipsters' articles and their comments on runners, and records readers' reactions to
 * those comments. The article requests all end in articleList and differ only in the condition
 * they pass. Articles and comments are read from the season's database while reactions live in the
 * accounts' database, so reactionsTo adds the two up in code instead of in a join. Reading and
 * setting a reaction both answer through it and therefore report the same totals.
 */
import {
  type ArticleReaction,
  type ArticleReactionsReply,
  type ArticlesReply,
  type TipsterArticle,
} from '#protocol/race-day';
import { type ArticleRow, type RunnerCommentRow } from '../season/server-tables';
import { succeeded, type CommandHandlers, type Payload, type Session } from './handler';
import { languageOf } from './languages';
import { integer, invalid } from './payload';

/** Tipsters' articles of the day, and what readers make of their words on a runner. */
export const articles: CommandHandlers = {
  WS_CODE_GET_ALL_ARTICLE_DETAILS_REQUEST: (payload, session) => articleList(payload, session),
  WS_CODE_GET_TIPSTER_ARTICLE_REQUEST: (payload, session) => articleList(payload, session),
  WS_CODE_GET_BF_TIPSTER_ARTICLE_REQUEST: (payload, session) => articleList(payload, session),
  WS_CODE_GET_VIDEO_AND_ARTICLE_REQUEST: (payload, session) => articleList(payload, session),
  WS_CODE_FB_GET_VIDEO_INFO_REQUEST: (payload, session) =>
    articleList(payload, session, 'VideoUrl IS NOT NULL'),
  WS_CODE_GET_ARTICLE_DETAILS_REQUEST: (payload, session) =>
    articleList(
      payload,
      session,
      'TipsterID = ? AND RaceID = ?',
      integer(payload, 'userId'),
      integer(payload, 'raceId'),
    ),

  WS_CODE_GET_ARTICLE_REACTION_REQUEST: (payload, session): ArticleReactionsReply => {
    const runner = integer(payload, 'raceHorseID');
    const language = languageOf(payload);
    // The language becomes part of column names, which cannot be bound as parameters, so
    // languageOf must yield only suffixes that these tables have. Name is null for a tipster who
    // has a comment but no article, and the reply then carries an empty name.
    const comments = session.server.season.db.all<RunnerCommentRow & { Name: string | null }>(
      `SELECT *, (SELECT Name_${language} FROM Article WHERE TipsterID = RunnerComment.TipsterID) AS Name
       FROM RunnerComment WHERE RaceHorseID = ? ORDER BY TipsterID`,
      runner,
    );
    return {
      ...succeeded(),
      Reactions: comments.map((row) => ({
        tipsterID: row.TipsterID,
        tipsterName: row.Name ?? '',
        text: row[`Text_${language}`],
        ...reactionsTo(row, session),
      })),
    };
  },

  WS_CODE_SET_ARTICLE_REACTION_REQUEST: (payload, session) => {
    const { db, season } = session.server;
    const [runner, tipster] = [integer(payload, 'raceHorseID'), integer(payload, 'tipsterID')];
    const [like, dislike] = [integer(payload, 'likeCount', 0), integer(payload, 'dislikeCount', 0)];
    const comment = season.db.get<RunnerCommentRow>(
      'SELECT * FROM RunnerComment WHERE RaceHorseID = ? AND TipsterID = ?',
      runner,
      tipster,
    );
    // For each count 1 sets the reaction, -1 withdraws it and 0 leaves it as it was. Larger steps
    // are refused, and so is a runner on whom this tipster wrote nothing, which keeps reactions
    // without a comment out of the table.
    if (!comment || Math.abs(like) > 1 || Math.abs(dislike) > 1) throw invalid();
    // A repeated like meets the reader's existing row and changes nothing, so nobody counts twice.
    // Like and dislike are independent: after (1, 0), sending (0, 1) keeps Liked at 1 and sets
    // Disliked to 1 as well. A first request of -1 simply stores 0.
    db.run(
      `INSERT INTO Reaction (UserID, RaceHorseID, TipsterID, Liked, Disliked) VALUES (?1, ?2, ?3, ?4 = 1, ?5 = 1)
       ON CONFLICT DO UPDATE SET Liked = iif(?4 = 0, Liked, ?4 = 1), Disliked = iif(?5 = 0, Disliked, ?5 = 1)`,
      session.userId,
      runner,
      tipster,
      like,
      dislike,
    );
    // Counted after the write, so the reply already includes this reader's change.
    return succeeded(reactionsTo(comment, session));
  },
};

/**
 * The condition goes into the SQL as it stands, so it must be a constant of this code; anything
 * from the payload belongs in values, in the order of the question marks. The default '1' holds
 * for every row.
 */
function articleList(payload: Payload, { server }: Session, where = '1', ...values: number[]): ArticlesReply {
  const language = languageOf(payload);
  const rows = server.season.db.all<ArticleRow>(
    `SELECT * FROM Article WHERE ${where} ORDER BY RaceNum, TipsterID`,
    ...values,
  );
  const Articles = rows.map((row): TipsterArticle => ({
    id: row.ID,
    raceId: row.RaceID,
    raceNum: row.RaceNum,
    tipsterId: row.TipsterID,
    tipsterName: row[`Name_${language}`],
    title: row[`Title_${language}`],
    text: row[`Text_${language}`],
    picks: JSON.parse(row.Picks) as number[],
    pictures: JSON.parse(row.Pictures) as string[],
    videoUrl: row.VideoUrl,
    videoLength: row.VideoLength,
    modifiedTime: row.ModifiedTime,
  }));
  return { ...succeeded(), Articles };
}

function reactionsTo(
  comment: RunnerCommentRow,
  { server: { db }, userId }: Session,
): Pick<ArticleReaction, 'likeCount' | 'dislikeCount' | 'like' | 'dislike'> {
  // TOTAL gives 0 where SUM would give null, so a comment without reactions needs no special case.
  // An aggregate without GROUP BY returns exactly one row, which is why the result is never
  // undefined.
  const own = db.get<{ Likes: number; Dislikes: number; Liked: number; Disliked: number }>(
    `SELECT TOTAL(Liked) Likes, TOTAL(Disliked) Dislikes, TOTAL(Liked AND UserID = ?1) Liked,
       TOTAL(Disliked AND UserID = ?1) Disliked
     FROM Reaction WHERE RaceHorseID = ?2 AND TipsterID = ?3`,
    userId,
    comment.RaceHorseID,
    comment.TipsterID,
  )!;
  // The comment's own count is the base: 10 in the season plus one reader's like makes 11.
  return {
    likeCount: comment.LikeCount + own.Likes,
    dislikeCount: comment.DislikeCount + own.Dislikes,
    like: own.Liked > 0,
    dislike: own.Disliked > 0,
  };
}
