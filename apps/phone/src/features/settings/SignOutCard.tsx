/*
 * Offers signing out and the way to the danger zone. Signing out first asks the user, then marks
 * the row as busy and waits for signOut.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { colors, space } from '#/design/theme';
import { askToSignOut } from '#/features/sign-in/ask-to-sign-out';
import { signOut } from '#/state/lifecycle/sign-out';

/** The ways out of the account. */
export function SignOutCard() {
  const [isLeaving, setLeaving] = useState(false);
  const leave = async () => {
    // A refusal ends here, before the flag is set, so the row stays as it was. Once isLeaving is
    // true the row has no onPress, which keeps a second tap from signing out twice.
    if (!(await askToSignOut())) return;
    setLeaving(true);
    await signOut();
  };
  return (
    <Card style={{ marginTop: space(8) }}>
      <Row
        icon="log-out-outline"
        title={isLeaving ? 'Signing out…' : 'Sign out'}
        right={isLeaving ? <Spinner color={colors.textDim} /> : undefined}
        onPress={isLeaving ? undefined : () => void leave()}
      />
      <Row
        icon="warning-outline"
        title="Danger zone"
        subtitle="Delete your account"
        onPress={() => router.navigate('/settings/danger')}
      />
    </Card>
  );
}
