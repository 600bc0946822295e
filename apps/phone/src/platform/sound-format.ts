// Android's recognizer gets the sound of a file without being told its pace, and hears a deep mumble unless it is named.

interface SoundFormat {
  sampleRate: number;
  audioChannels: number;
}

/** Gives fewer bytes at the end of the file. */
type Read = (start: number, length: number) => Uint8Array;

const view = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
const nameAt = (bytes: Uint8Array, at: number) => String.fromCharCode(...bytes.subarray(at, at + 4));

/** From the head of a sound file of one of the usual kinds: m4a, 3gp, wav or mp3. */
export function soundFormat(read: Read): SoundFormat | undefined {
  const head = read(0, 16);
  if (head.length < 16) return undefined;
  if (nameAt(head, 4) === 'ftyp') return formatOfMovie(read);
  if (nameAt(head, 0) === 'RIFF') return formatOfWave(read);
  // Names and pictures stand before the sound.
  const [, , , , , , a = 0, b = 0, c = 0, d = 0] = head;
  const begin = nameAt(head, 0).startsWith('ID3') ? 10 + (a << 21) + (b << 14) + (c << 7) + d : 0;
  return formatOfFrame(read(begin, 4));
}

/** The way to the description of the sound: boxes within boxes. */
const WAY = ['moov', 'trak', 'mdia', 'minf', 'stbl', 'stsd'];

function formatOfMovie(read: Read): SoundFormat | undefined {
  let at = 0;
  for (const wanted of WAY) {
    for (;;) {
      const box = read(at, 16);
      if (box.length < 16) return undefined;
      if (nameAt(box, 4) === wanted) break;
      const size = view(box).getUint32(0);
      // 1 stands for a long number behind the name.
      const length = size === 1 ? view(box).getUint32(12) : size;
      if (length < 8) return undefined;
      at += length;
    }
    at += 8;
  }
  const entry = read(at, 44);
  if (entry.length < 44) return undefined;
  return { audioChannels: view(entry).getUint16(32), sampleRate: view(entry).getUint16(40) };
}

function formatOfWave(read: Read): SoundFormat | undefined {
  for (let at = 12; ; ) {
    const chunk = read(at, 16);
    if (chunk.length < 16) return undefined;
    const data = view(chunk);
    if (nameAt(chunk, 0) === 'fmt ')
      return { audioChannels: data.getUint16(10, true), sampleRate: data.getUint32(12, true) };
    const length = data.getUint32(4, true);
    at += 8 + length + (length % 2);
  }
}

const MP3_RATES = [44_100, 48_000, 32_000];
/** By the version of the format: how much slower than those. */
const SLOWER = [4, 0, 2, 1];

function formatOfFrame([sync = 0, version = 0, rate = 0, mode = 0]: Uint8Array): SoundFormat | undefined {
  const fastest = MP3_RATES[(rate >> 2) & 3];
  const slower = SLOWER[(version >> 3) & 3];
  const isMp3 = sync === 0xff && version >> 5 === 7 && (version & 6) !== 0;
  if (!isMp3 || !fastest || !slower) return undefined;
  return { sampleRate: fastest / slower, audioChannels: mode >> 6 === 3 ? 1 : 2 };
}
