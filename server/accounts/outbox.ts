import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export interface Message {
  to: string;
  road: 'SMS' | 'EMAIL';
  text: string;
}

/** Stands for the text message and mail services: each message becomes a file and a line on the console. */
export class Outbox {
  private readonly folder: string;
  private count = 0;

  constructor(
    dataDir: string,
    private readonly print: (line: string) => void,
  ) {
    this.folder = join(dataDir, 'outbox');
    mkdirSync(this.folder, { recursive: true, mode: 0o700 });
  }

  send(message: Message): void {
    const name = `${new Date().toISOString().replace(/\D/g, '')}-${String(this.count++).padStart(4, '0')}.json`;
    writeFileSync(join(this.folder, name), JSON.stringify(message, null, 2), { mode: 0o600 });
    this.print(`${message.road} to ${message.to}: ${message.text}`);
  }

  /** Newest first. */
  read(): Message[] {
    return readdirSync(this.folder)
      .sort()
      .reverse()
      .slice(0, 50)
      .map((name) => JSON.parse(readFileSync(join(this.folder, name), 'utf8')) as Message);
  }
}
