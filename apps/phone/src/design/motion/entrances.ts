// How views come in: a short rise out of transparency, or a plain fade.
import { Platform } from 'react-native';
import { FadeIn, FadeInDown } from 'react-native-reanimated';
import { easeOut, motion } from './motion';

/** Built once and shared by every view that comes in the same way. */
const animations = new Map<string, FadeIn | FadeInDown>();

function build(duration: number, offset: number) {
  // In browsers the library pins whatever has risen by a distance of ours to its place and size, for good.
  if (Platform.OS === 'web') return FadeIn.duration(duration).easing(easeOut);
  return FadeInDown.duration(duration)
    .easing(easeOut)
    .withInitialValues({ transform: [{ translateY: offset }] });
}

function riseFrom(duration: number, offset: number) {
  const key = `${duration}:${offset}`;
  const animation = animations.get(key) ?? build(duration, offset);
  animations.set(key, animation);
  return motion(animation);
}

export const rise = (duration = 280, offset = 5) => riseFrom(duration, offset);
export const pop = () => riseFrom(260, 4);
export const cardIn = () => riseFrom(320, 4);
export const fade = (duration = 220) => motion(FadeIn.duration(duration));
