const RATE = 16_000;
const NOTE_S = 0.45;
/** How fast a plucked string falls silent. */
const FADING = 5;

/** A recording of some notes, in hertz, as a WAV file. */
export function madeSound(notes: readonly number[]): Uint8Array<ArrayBuffer> {
  const noteLength = Math.round(NOTE_S * RATE);
  const samples = notes.flatMap((pitch) =>
    Array.from({ length: noteLength }, (_, at) => {
      const seconds = at / RATE;
      return 128 + 90 * Math.sin(2 * Math.PI * pitch * seconds) * Math.exp(-FADING * seconds);
    }),
  );
  const { length } = samples;
  // "RIFF", "WAVE" and "fmt ", then one channel of one byte for each sample, and "data".
  const [riff, wave, format, data] = [0x46464952, 0x45564157, 0x20746d66, 0x61746164];
  const head = [riff, 36 + length, wave, format, 16, 0x10001, RATE, RATE, 0x80001, data, length];
  return Uint8Array.from([...new Uint8Array(Uint32Array.from(head).buffer), ...samples]);
}
