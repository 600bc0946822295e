// Recordings that people pick to have them turned into text.

const MAX_MEMO_BYTES = 40 * 2 ** 20;

const SOUND = new Set([
  'm4a',
  'mp3',
  'wav',
  'aac',
  'caf',
  'aif',
  'aiff',
  'flac',
  'ogg',
  'opus',
  'amr',
  '3gp',
]);

export const isAudioFile = (name: string, mime = '') =>
  /^audio\//i.test(mime) || SOUND.has(name.toLowerCase().split('.').at(-1) ?? '');

/** Why a picked file can't be turned into text, or null. */
export function memoProblem({ name, mime, size = 0 }: { name: string; mime?: string; size?: number }) {
  if (!isAudioFile(name, mime)) return "That isn't an audio file. Pick a voice memo (m4a, mp3, wav).";
  if (size > MAX_MEMO_BYTES)
    return 'That recording is too long to transcribe on your phone. Try a shorter one.';
  return null;
}
