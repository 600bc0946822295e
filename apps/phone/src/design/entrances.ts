// How views come in: a short rise out of transparency, or a plain fade.
import { FadeIn, Keyframe } from 'react-native-reanimated';
import { easeOut, motion } from './motion';

/**
 * Keyframes already built, by duration and offset, so that views with the same entrance share one.
 */
const keyframes = new Map<string, InstanceType<typeof Keyframe>>();

function riseFrom(duration: number, offset: number) {
  const key = `${duration}:${offset}`;
  const known = keyframes.get(key);
  // The map holds the bare keyframe; `motion` is applied anew at every call, also to a known one.
  if (known) return motion(known);
  const keyframe = new Keyframe({
    from: { opacity: 0, transform: [{ translateY: offset }] },
    to: { opacity: 1, transform: [{ translateY: 0 }], easing: easeOut },
  }).duration(duration);
  keyframes.set(key, keyframe);
  return motion(keyframe);
}

export const rise = (duration = 280, offset = 5) => riseFrom(duration, offset);
/**
 * Same offset as `cardIn` but another duration, so the keys differ: "260:4" and "320:4".
 */
export const pop = () => riseFrom(260, 4);
export const cardIn = () => riseFrom(320, 4);
export const fade = (duration = 220) => motion(FadeIn.duration(duration));
