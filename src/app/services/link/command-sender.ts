/*
 * Turns the name of a command into its request and reply codes and passes them to send(), which
 * the subclass supplies for its transport.
 */
import { inject } from '@angular/core';
import { CODES, replyCodeOf, type CodeName, type CommandReply } from '#protocol/commands';
import { DeviceFacts } from '#app/platform/device/device-facts';

type Params = object | null;
export type Id = number | string;

/** How a command shows itself: error alert, loading overlay. */
export type Signs = readonly [alert: boolean, overlay: boolean];
export const BACKGROUND: Signs = [true, false];
export const SILENT: Signs = [false, false];

/** A road to the server that carries any command. */
export abstract class CommandSender {
  protected readonly device = inject(DeviceFacts);

  abstract send(
    param: Params,
    reqCmd: number,
    respCmd: number,
    promptError?: boolean | null,
    isShowLoading?: boolean,
  ): Promise<CommandReply>;

  protected ask(request: CodeName, param: Params, signs: Signs = [true, true]): Promise<CommandReply> {
    const reqCmd = CODES[request];
    // signs is spread into the last two parameters, so its order has to match theirs: BACKGROUND
    // gives promptError true and isShowLoading false.
    return this.send(param, reqCmd, replyCodeOf(reqCmd)!, ...signs);
  }
}
