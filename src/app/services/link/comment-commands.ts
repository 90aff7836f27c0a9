/*
 * Builds the parameters for reading, writing and blocking comments and sends them with ask(). No
 * method passes signs, so each asks for both the error alert and the loading overlay. Football,
 * races and horse tips have their own commands with differing field names, and the names in the
 * objects are what goes to the server, not those of the parameters.
 */
import { CommandSender, type Id } from './command-sender';

/** Comments on football matches, races and tips. */
export abstract class CommentCommands extends CommandSender {
  addFbComment(topicId: Id, message: string, image: string, refCommentId: Id) {
    return this.ask('WS_CODE_ADD_FB_COMMENT_REQUEST', { topicId, message, image, refCommentId });
  }
  addShareFbComment(
    topicId: Id,
    message: string,
    shareImage: string,
    shareImageType: string,
    shareLang: string,
  ) {
    // Same command as addFbComment(): a shared picture with its type and language takes the place
    // of image and refCommentId.
    const param = { topicId, message, shareImage, shareImageType, shareLang };
    return this.ask('WS_CODE_ADD_FB_COMMENT_REQUEST', param);
  }
  getFbComment(topicId: Id, startIdx: number, endIdx: number) {
    return this.ask('WS_CODE_GET_FB_COMMENT_REQUEST', { topicId, startIdx, endIdx });
  }
  blockComment(topicId: Id, id: Id, censored: boolean, tempCensored: boolean) {
    return this.ask('WS_CODE_BLOCK_FB_COMMENT_REQUEST', { topicId, id, censored, tempCensored });
  }
  addFbTipsComment(topicId: Id, message: string, image: string, refCommentId: Id, tipsId: string) {
    // tipsPackage is fixed at true for football, while the horse methods let the caller choose.
    const param = { topicId, message, image, refCommentId, tipsId, tipsPackage: true };
    return this.ask('WS_CODE_ADD_FB_TIPS_COMMENT_REQUEST', param);
  }
  getFbTipsComment(topicId: Id, startIdx: number, endIdx: number, tipsId: string) {
    const param = { topicId, startIdx, endIdx, tipsId, tipsPackage: true };
    return this.ask('WS_CODE_GET_FB_TIPS_COMMENT_REQUEST', param);
  }

  addRacingComment(raceId: Id, message: string, image: string, refCommentId: Id) {
    // Adding sends the race as topicId; reading and blocking send it as raceId.
    return this.ask('WS_CODE_ADD_RACE_COMMENT_REQUEST', { topicId: raceId, message, image, refCommentId });
  }
  addShareRacingComment(
    raceId: Id,
    message: string,
    shareImage: string,
    shareImageType: string,
    shareLang: string,
  ) {
    const param = { topicId: raceId, message, shareImage, shareImageType, shareLang };
    return this.ask('WS_CODE_ADD_RACE_COMMENT_REQUEST', param);
  }
  getRacingComment(raceId: Id, startIdx: number, endIdx: number) {
    return this.ask('WS_CODE_GET_RACE_COMMENT_REQUEST', { raceId, startIdx, endIdx });
  }
  blockRaceComment(raceId: Id, commentId: Id, censored: boolean, tempCensored: boolean) {
    return this.ask('WS_CODE_BLOCK_RACE_COMMENT_REQUEST', { raceId, id: commentId, censored, tempCensored });
  }

  addHorseTipsComment(
    tipsId: Id,
    message: string,
    image: string,
    tipsPackage: boolean,
    raceId: Id,
    refCommentId: Id,
  ) {
    // The tip goes as tipsId here but as id in getHorseTipsComment(), and the race as topicId here
    // but as raceId there. For race 7 and tip 3 that is topicId: 7, tipsId: 3 against raceId: 7,
    // id: 3.
    const param = { tipsId, message, image, tipsPackage, topicId: raceId, refCommentId };
    return this.ask('WS_CODE_GET_ADD_TIPS_COMMENT_REQUEST', param);
  }
  getHorseTipsComment(id: Id, startIdx: number, endIdx: number, tipsPackage: boolean, raceId: Id) {
    return this.ask('WS_CODE_GET_GET_TIPS_COMMENT_REQUEST', { id, startIdx, endIdx, tipsPackage, raceId });
  }
}
