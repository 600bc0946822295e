import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { Skeleton } from '#/design/status/Skeleton';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';
import { useParams } from '#/features/shared/useParams';
import { tr } from '#/i18n/lookup';
import { awaitTakeover } from '#/platform/sign-in-browser';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { afterSignIn } from '#/state/lifecycle/boot';
import { completeSsoExchange } from './browser-sign-in';
import { wordsOf } from './sign-in-error';
import { forgetNotes, startedHere } from './sign-in-notes';
import { wayOn } from './wanted-place';

/** Where a sign-in page returns to when no screen of the app waits for it. */
export function AuthCallback() {
  const { exchange, error } = useParams<{ exchange?: string; error?: string }>();
  const [failure, setFailure] = useState<Words | null>(null);

  useEffect(() => {
    setFailure(null);
    void finish({ exchange, error }).then(setFailure);
  }, [exchange, error]);

  if (!failure) {
    return (
      <View role="progressbar" aria-label={tr('Signing you in')} style={{ flex: 1 }}>
        <MessagePage
          picture={<Skeleton width={44} height={44} radius={radius.field} />}
          title="Signing you in…"
        />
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

const EXPIRED = 'Sign-in link expired.';

/** Answers what went wrong, if anything did. */
async function finish({ exchange, error }: { exchange?: string; error?: string }): Promise<Words | null> {
  await awaitTakeover();
  // Anybody can make a link with words of their own.
  if (error) return (await startedHere()) ? verbatim(error) : EXPIRED;
  try {
    if (!ostrel.signedIn) {
      if (!exchange || !(await startedHere())) return EXPIRED;
      await completeSsoExchange(exchange);
    }
  } catch (failure) {
    if (!ostrel.signedIn) return wordsOf(failure, EXPIRED);
  }
  forgetNotes();
  if (!getState().signedIn) afterSignIn();
  router.replace(wayOn());
  return null;
}
