import { createHash } from 'node:crypto';
import { createReadStream, createWriteStream } from 'node:fs';
import { readFile, rename, rm, stat, writeFile } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';
import { createGzip } from 'node:zlib';
import { type Context } from 'hono';
import { sendFile, unpacks } from './send-file';

/** What a file is on arrival, and of which state of it this was found out. */
interface Facts {
  bytes: number;
  sha256: string;
  modified: number;
}

/** A large file that never changes while the server runs, packed once and sent so that browsers unpack it. */
export class PackedFile {
  private facts?: Promise<Facts>;

  constructor(private readonly path: string) {}

  async info(): Promise<Omit<Facts, 'modified'>> {
    this.facts ??= this.prepare().catch((error) => {
      // A full disk may have room again by the time somebody else asks.
      this.facts = undefined;
      throw error;
    });
    const { bytes, sha256 } = await this.facts;
    return { bytes, sha256 };
  }

  async send(context: Context): Promise<Response> {
    const { sha256 } = await this.info();
    const isPacked = unpacks(context, 'gzip');
    const headers = { ETag: `"${sha256}${isPacked ? '-gz' : ''}"`, Vary: 'Accept-Encoding' };
    if (!isPacked) return sendFile(context, this.path, headers);
    const contentType = 'application/octet-stream';
    return sendFile(context, `${this.path}.gz`, {
      ...headers,
      'Content-Type': contentType,
      'Content-Encoding': 'gzip',
    });
  }

  private async prepare(): Promise<Facts> {
    const { mtimeMs: modified, size: bytes } = await stat(this.path);
    const noted = await readFile(`${this.path}.json`, 'utf8').then(JSON.parse, () => undefined);
    if ((noted as Facts | undefined)?.modified === modified) return noted as Facts;

    const hash = createHash('sha256');
    const source = createReadStream(this.path, { highWaterMark: 1 << 20 });
    source.on('data', (piece) => hash.update(piece));
    const temporary = `${this.path}.gz.part`;
    try {
      await pipeline(source, createGzip({ level: 4 }), createWriteStream(temporary));
      await rename(temporary, `${this.path}.gz`);
    } finally {
      await rm(temporary, { force: true });
    }
    const facts = { bytes, sha256: hash.digest('hex'), modified };
    await writeFile(`${this.path}.json`, JSON.stringify(facts));
    return facts;
  }
}
