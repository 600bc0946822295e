/*
 * Lays out the sign-in screen around the state that useSignIn holds. The form's mode picks the
 * header, and SignInFields and OtherWays get the same `signIn` object, so whatever one of them
 * changes shows in the other. The account store adds a notice on why somebody is signed out, and
 * its signedIn flag ends the screen with a redirect once the work is done.
 */
import { Redirect } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { MorvaneLogo } from '#/design/brand/MorvaneLogo';
import { Ruvo } from '#/design/brand/Ruvo';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { sentences } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { currentServer } from '#/state/connection/server-choice';
import { lateModule } from '#/state/late-module';
import { Appear } from './Appear';
import { ConsentLine } from './ConsentLine';
import { OtherWays } from './OtherWays';
import { PASSWORD_CLEARED_LEAD } from './password-cleared';
import { ServerControl } from './ServerControl';
import { SignInFields } from './SignInFields';
import { SignInPage } from './SignInPage';
import { isCodeSent, type Mode } from './sign-in-form';
import { useKeyboardShown } from './useKeyboardShown';
import { useSignIn } from './useSignIn';
import { wayOn } from './wanted-place';

/**
 * Loaded apart from this screen; until it is there, the password sheet below is left out.
 */
const usePasswordSheet = lateModule(async () => (await import('./PasswordSheet')).PasswordSheet);

const MOTTO = 'Say it once. Ruvo handles the rest.';

/**
 * Typed by Mode, so a new mode doesn't compile until it has a header here.
 */
const HEADERS: Record<Mode, { title: string; lead: string }> = {
  signin: { title: 'Sign in to Ruvo', lead: MOTTO },
  signup: { title: 'Create your account', lead: MOTTO },
  code: { title: 'Sign in with a code', lead: "We'll email you a 6-digit code. No password needed." },
  reset: {
    title: 'Reset your password',
    lead: "We'll email you a code. Enter it with a new password and you're signed in.",
  },
};

const SIGNED_OUT = 'You were signed out on this device. Sign in again to continue.';

/**
 * Keyed by the notice in the account store. Each entry is a list because its sentences are
 * translated one by one and then joined; words_lost, for example, gives two sentences, the first
 * shared with signed_out.
 */
const NOTICES = {
  signed_out: [SIGNED_OUT],
  words_lost: [SIGNED_OUT, "What you hadn't sent was deleted from this device."],
  deleted: ['Your account was deleted.'],
};

/** The one way in to an account, by whichever form. */
export function SignIn() {
  const signIn = useSignIn();
  const signedIn = useStore((state) => state.signedIn);
  const notice = useStore((state) => state.notice);
  // While the keyboard is up, the logo and the figure are left out and the header moves higher,
  // which leaves more room for the fields.
  const typing = useKeyboardShown();
  const PasswordSheet = usePasswordSheet();
  // signedIn can turn true while the submit is still running, and leaving then would unmount the
  // screen under it, so the redirect waits for busy to end. Hooks must stay above this line: React
  // needs the same ones in the same order at each render, also in the one that returns here.
  if (signedIn && !signIn.busy) return <Redirect href={wayOn()} />;

  const { form, busy } = signIn;
  const { title, lead } = HEADERS[form.mode];
  // The two Appear keys differ on purpose. The header's key is the mode alone, while the fields'
  // key also holds isCodeSent, so going from "code false" to "code true" mounts the fields afresh
  // and leaves the header in place. What was typed survives, as it lives in `signIn` and not in
  // the fields. ConsentLine shows only for the cloud, when currentServer() gives nothing.
  return (
    <SignInPage form={form.mode}>
      {typing ? null : (
        <View style={styles.brand}>
          <MorvaneLogo size={20} />
          <Ruvo pose="wave" size={88} />
        </View>
      )}
      <Live style={[styles.header, typing && styles.high]}>
        <Appear key={form.mode} style={styles.titles}>
          <Text role="heading" aria-level={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
            {title}
          </Text>
          <Text style={styles.lead}>{lead}</Text>
        </Appear>
      </Live>
      {notice ? (
        <Text role="status" style={styles.notice}>
          {verbatim(sentences(...NOTICES[notice].map((sentence) => tr(sentence))))}
        </Text>
      ) : null}
      <Appear key={`${form.mode} ${isCodeSent(form)}`}>
        <SignInFields signIn={signIn} />
        <OtherWays signIn={signIn} />
      </Appear>
      {currentServer() ? null : <ConsentLine style={styles.consent} />}
      <ServerControl disabled={busy} />
      {PasswordSheet ? (
        <PasswordSheet
          open={signIn.offersPassword}
          onClose={signIn.endPasswordOffer}
          lead={PASSWORD_CLEARED_LEAD}
          cancel="Not now"
        />
      ) : null}
    </SignInPage>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    brand: { alignItems: 'center', gap: space(3), paddingTop: space(10) },
    header: { marginTop: space(3), marginBottom: space(6) },
    high: { marginTop: space(2) },
    titles: { alignItems: 'center', gap: space(1) },
    title: { ...type.title2, textAlign: 'center' },
    lead: { ...type.body, color: colors.textDim, textAlign: 'center' },
    consent: { marginTop: space(4), marginBottom: space(2) },
    notice: {
      ...type.small,
      color: colors.text,
      textAlign: 'center',
      padding: space(3),
      marginBottom: space(4),
      borderRadius: radius.field,
      backgroundColor: colors.accentSoft,
    },
  }),
);
