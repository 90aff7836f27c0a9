const RATE = 16_000;
const SECONDS_A_NOTE = 0.4;
/** Frequencies of a slow pentatonic walk; 0 rests. */
const NOTES = [262, 330, 392, 440, 523, 440, 392, 330, 294, 392, 440, 587, 523, 440, 392, 0];

/**
 * The live radio: a tune that never ends. Each listener gets a few seconds ahead and the rest as it
 * plays, as from a real station.
 */
export function radioStream(): ReadableStream<Uint8Array> {
  const pieceBytes = RATE * 2;
  let position = 0;
  let sent = 0;
  const started = Date.now();
  return new ReadableStream({
    start: (controller) => controller.enqueue(wavHeader()),
    async pull(controller) {
      const ahead = sent - (Date.now() - started) / 1000;
      if (ahead > 4) await new Promise((resolve) => setTimeout(resolve, 1000));
      const piece = Buffer.alloc(pieceBytes);
      for (let filled = 0; filled < pieceBytes;) {
        const copied = tune.copy(piece, filled, position);
        filled += copied;
        position = (position + copied) % tune.length;
      }
      sent += 1;
      controller.enqueue(piece);
    },
  });
}

/** Played once for all listeners. */
const tune = playNotes();

/** The tune once, 16-bit samples of one channel: each note a sine with its octave, fading like a plucked string. */
function playNotes(): Buffer {
  const samplesANote = RATE * SECONDS_A_NOTE;
  const sound = Buffer.alloc(NOTES.length * samplesANote * 2);
  NOTES.forEach((frequency, index) => {
    for (let i = 0; i < samplesANote; i++) {
      const angle = (2 * Math.PI * frequency * i) / RATE;
      const volume = Math.min(1, i / 200) * Math.exp(-3 * (i / samplesANote)) * 9000;
      const sample = volume * (Math.sin(angle) + 0.3 * Math.sin(2 * angle));
      sound.writeInt16LE(Math.round(sample), (index * samplesANote + i) * 2);
    }
  });
  return sound;
}

/** Names the greatest length there is, which players take for a stream. */
function wavHeader(): Buffer {
  const header = Buffer.alloc(44);
  header.write('RIFF');
  header.writeUInt32LE(0xffffffff, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20); // uncompressed
  header.writeUInt16LE(1, 22); // one channel
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(0xffffffff, 40);
  return header;
}
