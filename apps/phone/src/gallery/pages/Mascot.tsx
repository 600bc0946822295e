/*
 * Draws the assistant's face with controls for it, and the mascot in its poses at two sizes. The
 * chips and poses come from the keys of the design tables, so they follow those tables. State and
 * beat are React state and draw the page again, while the loudness is a shared value that moves
 * without that.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { AssistantFace, FACE_POSES, type FaceState } from '#/design/brand/AssistantFace';
import { MASCOT, type MascotPose } from '#/design/brand/mascot';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Object.keys gives plain strings, so the cast brings back the names of the poses.
 */
const POSES = Object.keys(MASCOT) as MascotPose[];
const STATES = Object.keys(FACE_POSES) as FaceState[];

export function Mascot() {
  const [state, setState] = useState<FaceState>('idle');
  // A counter that goes up by one per press, so each press hands the face a new value.
  const [beat, setBeat] = useState(0);
  const level = useSharedValue(0);
  // Switches between silent and loud within 90 milliseconds. The choice rests on the level at the
  // time of the press: at 0 it goes up to 1, and at 0.4, halfway through a change, it goes down to
  // 0.
  const speakUp = () => {
    level.value = withTiming(level.value > 0 ? 0 : 1, { duration: 90 });
  };
  return (
    <>
      <Specimen title="The assistant's face">
        <View style={{ alignItems: 'center' }}>
          <AssistantFace state={state} level={level} beat={beat} testID="face" />
        </View>
        <FilterRow>
          {STATES.map((name) => (
            <FilterChip
              key={name}
              label={verbatim(name)}
              selected={state === name}
              onPress={() => setState(name)}
            />
          ))}
        </FilterRow>
        <View style={styles.buttons}>
          <Button title={verbatim('Beat')} kind="secondary" size="sm" onPress={() => setBeat(beat + 1)} />
          <Button title={verbatim('Loud or silent')} kind="secondary" size="sm" onPress={speakUp} />
        </View>
      </Specimen>
      <Specimen title="Its poses" across>
        {POSES.map((pose) => (
          <View key={pose} style={styles.named}>
            <Ruvo pose={pose} size={150} />
            <Text style={type.caption}>{verbatim(pose)}</Text>
          </View>
        ))}
      </Specimen>
      <Specimen title="At 72 points, floating" across>
        {POSES.map((pose) => (
          <Ruvo key={pose} pose={pose} size={72} float />
        ))}
      </Specimen>
    </>
  );
}

/**
 * Each pose and its name are centred in one column, with no fixed width.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space(2) },
  named: { alignItems: 'center', gap: space(1) },
});
