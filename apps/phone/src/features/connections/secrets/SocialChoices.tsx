import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { SocialLogo, type SocialProvider } from '#/design/logos/SocialLogo';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import type { SecretAction } from './useSecretAnswer';

export interface SocialChoicesProps {
  site: string;
  providers: readonly { id: SocialProvider; name: string }[];
  running: SecretAction | null;
  onChoose: (provider: string) => void;
}

/** Ways to sign in on a site without telling anybody a password. */
export const SocialChoices = ({ site, providers, running, onChoose }: SocialChoicesProps) =>
  providers.length === 0 ? null : (
    <View style={styles.choices}>
      {providers.map(({ id, name }) => (
        <Button
          key={id}
          kind="secondary"
          leading={<SocialLogo provider={id} color={colors.text} />}
          title={verbatim(trf('Continue with {name}', { name }))}
          busy={running === 'social'}
          disabled={running !== null}
          onPress={() => onChoose(id)}
        />
      ))}
      <Text style={styles.note}>{verbatim(trf(BY_YOURSELF, { site }))}</Text>
      <Text style={styles.or}>or use a password</Text>
    </View>
  );

const BY_YOURSELF =
  'Sign in on {site} yourself in the browser view (2FA included), then tap Done. Ruvo never sees your password.';

const styles = themed(() =>
  StyleSheet.create({
    choices: { gap: space(2), marginBottom: space(4) },
    note: { ...type.small, color: colors.textDim },
    or: { ...type.small, color: colors.textDim, textAlign: 'center', marginTop: space(2) },
  }),
);
