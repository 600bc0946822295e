import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { SocialLogo } from '#/design/logos/SocialLogo';
import { Skeleton } from '#/design/status/Skeleton';
import { Text } from '#/design/text/Text';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { isSelfHosted } from '#/state/connection/server-choice';
import type { Mode } from './sign-in-form';
import type { SignInControls } from './useSignIn';

const FORMS: [Mode, string][] = [
  ['signin', 'Sign in with a password'],
  ['signup', 'Create account'],
  ['code', 'Email me a code instead'],
];

/** The ways to sign in beside the present form. */
export function OtherWays({ signIn }: { signIn: SignInControls }) {
  const { form, busy, switchMode } = signIn;
  if (form.mode === 'reset') {
    return (
      <Button
        title="Back to sign in"
        kind="ghost"
        disabled={busy}
        onPress={() => switchMode('signin')}
        style={styles.back}
      />
    );
  }
  return (
    <>
      <View style={styles.divider}>
        <View style={styles.line} />
        <Text style={type.small}>or</Text>
        <View style={styles.line} />
      </View>
      <View style={styles.ways}>
        {signIn.googleOffered === null ? <Skeleton height={height.lg} radius={radius.full} /> : null}
        {signIn.googleOffered ? (
          <Button
            title="Continue with Google"
            kind="secondary"
            leading={<SocialLogo provider="google" size={18} />}
            disabled={busy}
            onPress={signIn.withGoogle}
          />
        ) : null}
        {isSelfHosted() ? null : (
          <Button
            title="Continue with SSO"
            kind="secondary"
            icon="business-outline"
            disabled={busy}
            onPress={signIn.withSso}
          />
        )}
      </View>
      <View style={styles.forms}>
        {FORMS.filter(([mode]) => mode !== form.mode).map(([mode, title]) => (
          <Button
            key={mode}
            title={title}
            kind="ghost"
            size="sm"
            disabled={busy}
            onPress={() => switchMode(mode)}
          />
        ))}
      </View>
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    back: { marginTop: space(2) },
    divider: { flexDirection: 'row', alignItems: 'center', gap: space(3), marginVertical: space(4) },
    line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
    ways: { gap: space(2) },
    forms: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginTop: space(3) },
  }),
);
