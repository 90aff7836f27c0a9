import { CODES } from '#protocol/commands';
import { replyCodeOf } from '../protocol/commands';

console.log(CODES.WS_CODE_PING_REQUEST, replyCodeOf(1520));
