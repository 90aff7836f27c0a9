import { type Socket } from 'node:net';

/**
 * Ends a connection at once, whatever still waits for the other side. It is reset: otherwise the system would go on for
 * minutes holding megabytes that nobody takes.
 */
export function cut(connection: Socket): void {
  // A reset in the moment in which the end goes out fails, and leaves the connection open for ever.
  const isEnding =
    connection.writableEnded && !connection.writableFinished && connection.writableLength === 0;
  if (isEnding) connection.once('finish', () => connection.resetAndDestroy());
  else connection.resetAndDestroy();
}
