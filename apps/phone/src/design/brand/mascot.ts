// The mascot's pictures. `node scripts/art/draw-mascot.mjs` draws them.
import type { ImageSourcePropType } from 'react-native';
import approve from '#/assets/mascot/approve.webp';
import build from '#/assets/mascot/build.webp';
import celebrate from '#/assets/mascot/celebrate.webp';
import chat from '#/assets/mascot/chat.webp';
import hello2 from '#/assets/mascot/hello2.webp';
import idea from '#/assets/mascot/idea.webp';
import morning from '#/assets/mascot/morning.webp';
import music from '#/assets/mascot/music.webp';
import peek from '#/assets/mascot/peek.webp';
import sleep from '#/assets/mascot/sleep.webp';
import voice from '#/assets/mascot/voice.webp';
import wave from '#/assets/mascot/wave.webp';
import approveDark from '#/assets/mascot-dark/approve.webp';
import buildDark from '#/assets/mascot-dark/build.webp';
import celebrateDark from '#/assets/mascot-dark/celebrate.webp';
import chatDark from '#/assets/mascot-dark/chat.webp';
import hello2Dark from '#/assets/mascot-dark/hello2.webp';
import ideaDark from '#/assets/mascot-dark/idea.webp';
import morningDark from '#/assets/mascot-dark/morning.webp';
import musicDark from '#/assets/mascot-dark/music.webp';
import peekDark from '#/assets/mascot-dark/peek.webp';
import sleepDark from '#/assets/mascot-dark/sleep.webp';
import voiceDark from '#/assets/mascot-dark/voice.webp';
import waveDark from '#/assets/mascot-dark/wave.webp';
import { isDark } from '#/design/theme';

/**
 * Hands out a picture when called. Whoever stores one of these in place of its result puts off the
 * read of the import until then.
 */
type Picture = () => ImageSourcePropType;

/** Functions, so that each picture's module runs when it is first shown. */
export const MASCOT = {
  wave: () => wave,
  // `Ruvo` shows this one when it is given no pose, so its default has to change along with this
  // key.
  hello2: () => hello2,
  morning: () => morning,
  music: () => music,
  voice: () => voice,
  idea: () => idea,
  chat: () => chat,
  approve: () => approve,
  peek: () => peek,
  build: () => build,
  celebrate: () => celebrate,
  sleep: () => sleep,
} satisfies Record<string, Picture>;

/**
 * Taken from the keys above, so a new pose begins there. `satisfies` checks the values and keeps
 * the exact keys; an annotation as `Record<string, Picture>` would widen this type to any string.
 */
export type MascotPose = keyof typeof MASCOT;

/**
 * The same poses for the dark scheme. Since the record runs over `MascotPose`, a pose added above
 * without a partner here fails the type check. `mascotFor('idea')` calls `ideaDark`'s function
 * when `isDark` holds, and the one in `MASCOT` otherwise.
 */
const MASCOT_DARK: Record<MascotPose, Picture> = {
  wave: () => waveDark,
  hello2: () => hello2Dark,
  morning: () => morningDark,
  music: () => musicDark,
  voice: () => voiceDark,
  idea: () => ideaDark,
  chat: () => chatDark,
  approve: () => approveDark,
  peek: () => peekDark,
  build: () => buildDark,
  celebrate: () => celebrateDark,
  sleep: () => sleepDark,
};

/** The picture for the scheme in force. */
export const mascotFor = (pose: MascotPose) => (isDark ? MASCOT_DARK : MASCOT)[pose]();
