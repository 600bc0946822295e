/*
 * Lets a student type a class code and join that class. Each change is normalized before it is
 * stored, and the stored code decides whether it is whole. Joining goes through joinClass, which
 * pairs the request with a way to find the class among the reader's own, and success leads to the
 * class's screen. The field shows the errors of the attempt until the text is changed.
 */
import { anyListIn } from '@ruvo/client/learning/read-as';
import type { SchoolClass } from '@ruvo/protocol/learning/class-answers';
import { JOIN_CODE_RE, normalizeJoinCode } from '@ruvo/protocol/learning/school-records';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { sure, untilKnown } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';

/** Takes the code that a teacher hands out. */
export function JoinScreen() {
  const [code, setCode] = useState('');
  const { doing, error, setError, run } = useDoing<'join'>();
  // Worked out anew on each render from the normalized code, so it can't disagree with what the
  // field shows.
  const isWhole = JOIN_CODE_RE.test(code);
  const navigation = useNavigation();

  // Doesn't test the code itself. The keyboard's key checks isWhole before calling it, and the
  // button is given a reason in lack while the code isn't whole. A new caller has to do likewise.
  const join = () =>
    run(
      'join',
      async () => {
        // Gets setError as well, so waiting and failing write to the same text under the field.
        // Only the id of the class is needed from the answer.
        const { id } = await untilKnown(joinClass(code), setError);
        // Who has gone elsewhere meanwhile stays there, and who goes back from the class doesn't want to join again.
        if (navigation.isFocused()) router.replace(`/learn/class/${encodeURIComponent(id)}`);
      },
      "Couldn't join this class.",
    );

  return (
    <Screen>
      <LearnHeader title="Join a class" />
      <Body>
        <View style={styles.intro}>
          <ToolTile tool="tutor" icon="people-outline" size={44} />
          <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
            Enter your class code
          </Text>
          <Text style={styles.text}>Your teacher shares an 8-character code, like ALG3 P7KX.</Text>
        </View>
        <Field
          autoFocus
          aria-label="Class code"
          autoCapitalize="characters"
          value={code}
          placeholder={verbatim('ABCD 2345')}
          maxLength={10}
          returnKeyType="go"
          blurOnSubmit={false}
          error={error}
          onChangeText={(text) => {
            // The field gets the normalized text back as its value, so the pattern, the request
            // and the reader all deal with the same form of the code.
            setCode(normalizeJoinCode(text));
            // An error about the previous code would be misleading beside a new one.
            setError(null);
          }}
          onSubmitEditing={() => isWhole && void join()}
          style={styles.code}
        />
        <Button
          title="Join class"
          lack={isWhole ? null : 'Fill in the field above first.'}
          busy={doing !== null}
          onPress={() => void join()}
        />
      </Body>
    </Screen>
  );
}

/**
 * Hands over the join request together with look, which searches the reader's classes for the one
 * with this code. Expects the normalized code, because look compares it exactly.
 */
function joinClass(code: string) {
  // Entries are treated as unknown values, so both facts are checked: the code has to match, and
  // the id has to be text, since the screen builds its next route from it.
  const isIt = (known: unknown): known is SchoolClass =>
    recordOf(known).joinCode === code && isText(recordOf(known).id);
  // Gives undefined when the answer holds no list, and also when no class in it matches.
  const look = async () => anyListIn(await edu.classes())?.find(isIt);
  return sure(() => edu.join(code), look, { again: true });
}

const styles = themed(() =>
  StyleSheet.create({
    intro: { alignItems: 'center', gap: space(3), paddingVertical: space(6) },
    title: { ...type.title2, textAlign: 'center' },
    text: { ...type.body, color: colors.textDim, textAlign: 'center', maxWidth: 320 },
    code: { fontFamily: font.mono, fontSize: size.h2, letterSpacing: 4, textAlign: 'center', minHeight: 60 },
  }),
);
