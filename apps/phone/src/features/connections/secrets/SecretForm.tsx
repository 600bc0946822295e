import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { tellLack } from '#/design/buttons/tell-lack';
import { GlyphTile } from '#/design/icons/GlyphTile';
import { Sheet } from '#/design/overlays/Sheet';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import { useSecretInSight } from '#/state/secret-in-sight';
import { SecretFields } from './SecretFields';
import { SocialChoices, type SocialChoicesProps } from './SocialChoices';
import { type SecretAnswerProps, useSecretAnswer } from './useSecretAnswer';

export interface SecretFormProps extends SecretAnswerProps {
  title: Words;
  /** Why it is asked for. */
  reason?: string;
  /** What it will be used for. */
  scope?: string;
  /** Of a site's login. */
  site?: string;
  submitLabel?: string;
  /** Accounts with which the site lets people sign in. */
  social?: SocialChoicesProps['providers'];
}

export function SecretForm(props: SecretFormProps) {
  const { open, title, reason, scope, site, submitLabel = 'Save securely', onDecline } = props;
  const answer = useSecretAnswer(props);
  const { running, error, isFilled, host, providers } = answer;
  useSecretInSight(open);
  const lack = isFilled ? null : 'Fill in all fields first.';

  const choices = props.onSocial ? (
    <SocialChoices
      site={site || host}
      providers={props.social ?? providers}
      running={running}
      onChoose={answer.choose}
    />
  ) : null;
  return (
    <Sheet
      open={open}
      title={title}
      onClose={answer.dismiss}
      dirty={answer.isBegun && running === null}
      footer={
        <>
          {/* Not at the end of the fields, which may be out of sight. */}
          <Live>{error ? <Text style={styles.error}>{error}</Text> : null}</Live>
          <Button
            title={submitLabel}
            busy={running === 'submit'}
            disabled={running !== null}
            lack={lack}
            onPress={answer.submit}
          />
          {onDecline ? (
            <Button
              kind="secondary"
              title="Decline"
              busy={running === 'decline'}
              disabled={running !== null}
              onPress={answer.decline}
              style={styles.second}
            />
          ) : null}
        </>
      }
    >
      <View style={styles.body}>
        <View style={styles.head}>
          <GlyphTile name="lock" size={32} />
          <Text style={styles.promise}>
            {site
              ? verbatim(trf(FOR_SITE, { site }))
              : 'Goes straight to your encrypted vault. Ruvo never sees it in chat.'}
          </Text>
          <IconButton
            icon="close"
            size={32}
            label="Close"
            disabled={!answer.canClose}
            onPress={answer.dismiss}
          />
        </View>
        {reason ? (
          <View style={styles.why}>
            <Text style={type.small}>{verbatim(trf('Why: {reason}', { reason }))}</Text>
            {scope && !scope.startsWith('connection:') ? (
              <Text style={type.small}>{verbatim(trf('Used for: {scope}', { scope }))}</Text>
            ) : null}
          </View>
        ) : null}
        {props.cardSocial ? null : choices}
        <View>
          <SecretFields
            fields={props.fields}
            locked={running !== null}
            onChange={answer.type}
            onSubmit={lack ? tellLack(lack) : answer.submit}
            afterSite={props.cardSocial ? choices : null}
          />
        </View>
      </View>
    </Sheet>
  );
}

const FOR_SITE =
  'Saved to your site logins for {site}. Ruvo fills it in on that site only and never sees it in chat.';

const styles = themed(() =>
  StyleSheet.create({
    body: { gap: space(4) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    // A long site name breaks, and doesn't push the way out off the screen.
    promise: { ...type.small, flex: 1, minWidth: 0, color: colors.text },
    // Not filled: the fields are.
    why: {
      gap: space(1),
      padding: space(3),
      borderRadius: radius.field,
      borderWidth: 1,
      borderColor: colors.border,
    },
    error: { ...type.small, paddingBottom: space(3), color: colors.dangerText },
    second: { marginTop: space(2) },
  }),
);
