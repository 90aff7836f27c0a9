import { Injectable } from '@angular/core';

export interface DownloadOptions {
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** Length of the whole file, where the caller knows it: a compressed download does not tell. */
  bytes?: number;
  /** What its content type begins with. A Wi-Fi's sign-in page, which answers for everything, is then a failure. */
  type?: string;
  /** One attempt: somebody waits for it who can ask again. */
  isOnce?: boolean;
  /** `total` is undefined when nobody knows it. */
  onProgress?: (loaded: number, total?: number) => void;
}

export class TransferError extends Error {
  /** `status` is the server's answer, or undefined when none came. */
  constructor(
    message: string,
    readonly status?: number,
  ) {
    super(message);
    this.name = 'TransferError';
  }
}

/** Keeps the app's service worker out of it: a browser may end one in the middle of a long transfer. */
export const DIRECT = { 'ngsw-bypass': 'true' };

/** More attempts while a part of the file is there, so that a tunnel does not cost it. They take a minute or more. */
const PATIENCE = 12;

/** A connection that brings nothing for so long is dead. */
const SILENCE_MS = 10_000;

@Injectable({ providedIn: 'root' })
export class Downloads {
  /** Pauses before another attempt; each piece that arrives sets the count back. */
  retryMs = [500, 2000, 5000];

  /**
   * The file piece by piece, for whoever writes it: `SqliteBridge.import` or `read`. A broken
   * connection is taken up where it ended; a file that changed meanwhile fails instead of mixing.
   */
  async *stream(address: string, options: DownloadOptions = {}): AsyncGenerator<Uint8Array> {
    const progress = new Progress();
    for (let failures = 0; ;) {
      try {
        for await (const piece of fetchFrom(address, progress, options)) {
          failures = 0;
          yield piece;
        }
        return;
      } catch (error) {
        // Everything had arrived, only the good-bye was missing.
        if (progress.loaded === progress.total) return;
        const isFinal = error instanceof TransferError && error.status !== undefined && error.status < 500;
        const retries = this.retryMs.length + (progress.loaded ? PATIENCE : 0);
        if (options.signal?.aborted || options.isOnce || isFinal || failures >= retries) throw error;
        const pause = this.retryMs[failures++] ?? this.retryMs.at(-1);
        await new Promise((resolve) => setTimeout(resolve, pause));
        options.signal?.throwIfAborted();
      }
    }
  }

  /** Whether it is there, without fetching it. */
  async exists(address: string, headers: Record<string, string>): Promise<boolean> {
    const { ok, status, statusText } = await fetch(address, {
      method: 'HEAD',
      headers: { ...DIRECT, ...headers },
      signal: AbortSignal.timeout(SILENCE_MS),
    });
    if (ok || status === 404) return ok;
    throw new TransferError(`${status} ${statusText}`, status);
  }

  /** A file that fits into memory. */
  async read(address: string, options?: DownloadOptions): Promise<Blob> {
    const pieces: Uint8Array[] = [];
    for await (const piece of this.stream(address, options)) pieces.push(piece);
    return new Blob(pieces as BlobPart[]);
  }
}

/** How far a download has come, over all its attempts. */
class Progress {
  loaded = 0;
  total?: number;
  private tag?: string;

  /** Asks for the rest only. */
  headers(): Record<string, string> {
    return this.loaded && this.tag ? { Range: `bytes=${this.loaded}-` } : {};
  }

  /** Bytes to skip over in this answer: a server that gives no parts sends everything again. */
  begin({ status, headers }: Response): number {
    const tag = plainTag(headers.get('etag'));
    if (this.loaded && tag !== this.tag) throw new TransferError('The file has changed meanwhile', 412);
    this.tag = tag;
    return status === 206 ? 0 : this.loaded;
  }
}

/** A part never comes packed, the whole file may; servers mark that in the tag of the same file. */
const plainTag = (tag: string | null) => tag?.replace(/^W\//, '').replace(/[-;]gz(ip)?"$/, '"');

async function* fetchFrom(
  address: string,
  progress: Progress,
  { headers, signal, bytes, type = '', onProgress }: DownloadOptions,
): AsyncGenerator<Uint8Array> {
  const attempt = new AbortController();
  const abort = () => attempt.abort(signal?.reason);
  signal?.addEventListener('abort', abort);
  const inTime = <T>(waiting: Promise<T>) => {
    const timer = setTimeout(() => attempt.abort(new TransferError('The server fell silent')), SILENCE_MS);
    return waiting.finally(() => clearTimeout(timer));
  };
  try {
    signal?.throwIfAborted();
    const init = { headers: { ...DIRECT, ...headers, ...progress.headers() }, signal: attempt.signal };
    const response = await inTime(fetch(address, init));
    if (!response.ok) throw new TransferError(`${response.status} ${response.statusText}`, response.status);
    const given = response.headers.get('content-type') ?? '';
    if (!given.startsWith(type)) throw new TransferError(`Not ${type} but ${given}`, response.status);
    let skip = progress.begin(response);
    const length = Number(response.headers.get('content-length'));
    const isPacked = response.headers.has('content-encoding');
    progress.total = bytes ?? (length && !isPacked ? progress.loaded - skip + length : undefined);
    const reader = response.body!.getReader();
    for (let read = await inTime(reader.read()); !read.done; read = await inTime(reader.read())) {
      const piece = read.value.subarray(skip);
      skip -= read.value.length - piece.length;
      if (!piece.length) continue;
      progress.loaded += piece.length;
      onProgress?.(progress.loaded, progress.total);
      yield piece;
    }
    if (progress.loaded < (progress.total ?? 0)) throw new TransferError('The download was cut short');
  } finally {
    signal?.removeEventListener('abort', abort);
    attempt.abort();
  }
}
