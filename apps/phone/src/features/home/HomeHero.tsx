import { type ComponentProps, memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import type { VoiceHint } from '#/features/voice/voice-hints';
import { Greeting } from './Greeting';
import { Orb } from './Orb';
import { StatusLine } from './StatusLine';

interface HomeHeroProps extends Omit<ComponentProps<typeof Orb>, 'pose' | 'small'> {
  /** Nobody can reach Ruvo at the moment. */
  asleep: boolean;
  /** What somebody has said until now. */
  heard: string;
  hint: VoiceHint | null;
  /** An answer stands below. */
  hasAnswer: boolean;
  /** It says itself what Ruvo does. */
  told: boolean;
}

/** Ruvo, and what there is to say. */
export const HomeHero = memo(({ asleep, heard, hint, hasAnswer, told, ...orb }: HomeHeroProps) => {
  const { state } = orb;
  return (
    <View style={styles.hero}>
      <Orb {...orb} pose={asleep && state === 'idle' ? 'sleep' : undefined} small={hasAnswer} />
      <Greeting hidden={hasAnswer || state === 'listening'} />
      <StatusLine state={state} heard={heard} hint={hint} told={told} />
    </View>
  );
});

const styles = StyleSheet.create({
  hero: { alignItems: 'center', paddingTop: space(11), paddingBottom: space(3) },
});
