/*
 * Shows a working composer with dictation, followed by still samples of the microphone button and
 * its line in other states. A single useDictation serves the whole page: the composer uses it as
 * it is, and each sample lays a few fixed fields over it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { TextInput } from '#/design/fields/TextInput';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { DictationLine } from '#/features/chat/dictation/DictationLine';
import { MicButton } from '#/features/chat/dictation/MicButton';
import { type DictationControls, useDictation } from '#/features/chat/dictation/useDictation';
import { hintOf } from '#/features/voice/voice-hints';
import { Specimen } from '#/gallery/Specimen';

/**
 * Only the fields that differ from rest are listed. "After a tap" sets just a hint, so its mode
 * stays idle.
 */
const STATES: Record<string, Partial<DictationControls>> = {
  Listening: { mode: 'listening', listening: true },
  'Listening to a loud voice': { mode: 'listening', listening: true },
  'A recording becomes text': { mode: 'importing' },
  'After a tap': { hint: hintOf('holdToTalk') },
  'Not allowed': { hint: hintOf('permBlocked', true) },
};

export function Dictation() {
  const [text, setText] = useState('');
  // Dictation reads the field through the getter and writes through setText, so typed and spoken
  // words share one state. The samples below start from these live controls, then reset mode and
  // listening, then apply their own fields; in that order, speaking into the composer does not
  // switch the samples to listening.
  const dictation = useDictation(() => text, setText);
  return (
    <>
      <Specimen title="To be tried" bare>
        <View style={styles.composer}>
          <TextInput
            multiline
            aria-label={verbatim('Message')}
            value={text}
            onChangeText={setText}
            style={styles.field}
          />
          {dictation.supported ? <MicButton dictation={dictation} /> : null}
        </View>
        <DictationLine dictation={dictation} />
      </Specimen>
      {Object.entries(STATES).map(([title, state]) => (
        <State key={title} title={title} state={{ ...dictation, mode: 'idle', listening: false, ...state }} />
      ))}
    </>
  );
}

/**
 * A component of its own because each sample needs its own shared value, and a hook can't be
 * called inside the map callback.
 */
function State({ title, state }: { title: string; state: DictationControls }) {
  // The title picks the level: one containing "loud" gets 0.9, the others 0. Rewording that title
  // would silence the sample.
  const level = useSharedValue(title.includes('loud') ? 0.9 : 0);
  return (
    <Specimen title={title}>
      <MicButton dictation={{ ...state, level }} />
      <DictationLine dictation={{ ...state, level }} />
    </Specimen>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    composer: {
      flexDirection: 'row',
      alignItems: 'center',
      padding: space(1),
      paddingStart: space(4),
      paddingEnd: space(2),
      borderRadius: radius.composer,
      backgroundColor: colors.surface,
    },
    field: { flex: 1, paddingVertical: 11, fontSize: size.input, lineHeight: 22, color: colors.text },
  }),
);
