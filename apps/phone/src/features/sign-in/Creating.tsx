import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { retryInstance } from '#/state/lifecycle/wake-instance';
import { Appear } from './Appear';
import { QueueCard } from './QueueCard';
import { SetupSteps } from './SetupSteps';
import { SignInPage } from './SignInPage';
import { goOn, useSetup } from './useSetup';

/** With the ways on. They stay in sight on small phones. */
const CONTENT_HEIGHT = 580;

/** Follows the start of a new account's instance, or of one that wasn't running. */
export function Creating() {
  const { pose, title, lead, queue, step, trouble, onward, noticePromised } = useSetup();
  const free = useWindowDimensions().height - CONTENT_HEIGHT;
  return (
    <SignInPage>
      <Appear style={[styles.picture, { marginTop: Math.max(space(4), free / 2) }]}>
        <Ruvo pose={pose} size={120} float={pose !== 'sleep'} />
      </Appear>
      <Appear key={textOf(title)}>
        <Text role="heading" aria-level={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
          {title}
        </Text>
      </Appear>
      <Text style={styles.lead}>{lead}</Text>
      {queue ? <QueueCard queue={queue} noticePromised={noticePromised} /> : <SetupSteps step={step} />}
      <View style={styles.footer}>
        {trouble ? (
          <>
            <Text role="status" style={styles.trouble}>
              {trouble}
            </Text>
            <Button title="Try again" kind="secondary" onPress={() => void retryInstance()} />
          </>
        ) : null}
        {onward ? (
          <Appear>
            <Button title={onward} kind="ghost" size="sm" onPress={goOn} style={styles.onward} />
          </Appear>
        ) : null}
      </View>
    </SignInPage>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    picture: { alignSelf: 'center' },
    title: { ...type.title2, textAlign: 'center', marginTop: space(5) },
    lead: {
      ...type.body,
      color: colors.textDim,
      textAlign: 'center',
      marginTop: space(1),
      marginBottom: space(6),
    },
    // Keeps its place free, so that nothing moves when a way on appears.
    footer: { minHeight: 112, paddingTop: space(4), gap: space(2) },
    onward: { paddingHorizontal: 0 },
    trouble: { ...type.small, textAlign: 'center' },
  }),
);
