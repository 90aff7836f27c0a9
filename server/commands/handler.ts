import { type CodeName, type CommandReply } from '#protocol/commands';
import { type AppServer } from '../app-server';

export interface Session {
  readonly userId: number;
  readonly server: AppServer;
  /** The sign-in has ended, be it while the command waited for something: from then on it may change nothing. */
  isOver(): boolean;
}

export type Payload = Readonly<Record<string, unknown>>;
export type Handler = (payload: Payload, session: Session) => CommandReply | Promise<CommandReply>;

/** The commands of one topic, by the name of their request code. */
export type CommandHandlers = Partial<Record<CodeName, Handler>>;

export const succeeded = (fields: object = {}): CommandReply => ({ result: true, code: null, ...fields });

/** Ends a command with a false `result` and this code. */
export class Refusal extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}

/** Ends a command with the access-denied message. */
export class AccessDenied extends Error {}
