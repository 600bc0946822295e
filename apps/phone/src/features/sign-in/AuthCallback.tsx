import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/Button';
import { IconTile } from '#/design/IconTile';
import { MessagePage } from '#/design/MessagePage';
import { Skeleton } from '#/design/Skeleton';
import { Text } from '#/design/Text';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { verbatim, type Words } from '#/design/verbatim';
import { tr } from '#/i18n/lookup';
import { awaitOpener } from '#/platform/sign-in-browser';
import { getState } from '#/state/account-store';
import { afterSignIn } from '#/state/boot';
import { ostrel } from '#/state/ostrel';
import { completeSsoExchange, startedHere } from './browser-sign-in';
import { wordsOf } from './sign-in-error';

/** Where a sign-in page returns to when no screen of the app waits for it. */
export function AuthCallback() {
  const { exchange, error } = useLocalSearchParams<{ exchange?: string; error?: string }>();
  const [failure, setFailure] = useState<Words | null>(null);

  useEffect(() => {
    setFailure(null);
    void finish({ exchange, error }).then(setFailure);
  }, [exchange, error]);

  if (!failure) {
    return (
      <View role="progressbar" aria-label={tr('Signing you in')} style={styles.waiting}>
        <Skeleton width={44} height={44} radius={radius.field} />
        <Text style={styles.text}>Signing you in…</Text>
      </View>
    );
  }
  return (
    <MessagePage
      role="alert"
      picture={<IconTile icon="alert-circle-outline" size={44} color={colors.textDim} />}
      title="Couldn't sign you in"
      text={failure}
    >
      <Button title="Back to sign in" onPress={() => router.replace('/sign-in')} />
    </MessagePage>
  );
}

/** Answers what went wrong, if anything did. */
async function finish({ exchange, error }: { exchange?: string; error?: string }): Promise<Words | null> {
  await awaitOpener();
  if (error) return verbatim(error);
  if (!exchange) return null;
  try {
    if (!ostrel.signedIn) {
      if (!(await startedHere())) return 'Sign-in link expired.';
      await completeSsoExchange(exchange);
    }
  } catch (failure) {
    if (!ostrel.signedIn) return wordsOf(failure, 'Sign-in link expired.');
  }
  if (!getState().signedIn) afterSignIn();
  router.replace('/');
  return null;
}

const styles = themed(() =>
  StyleSheet.create({
    waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space(2) },
    text: { ...type.body, color: colors.textDim },
  }),
);
