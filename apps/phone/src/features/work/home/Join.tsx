/*
 * Lets a person join an organization with an invite link, with a token that the route brings, or
 * by one of the invites listed for their address. The link and token both end in join, which hands
 * acceptInvite to useJoinBy. If the server asks for a verified address, whyNot turns the failure
 * into a verification card, and verified then tries the same join again. Membership, invites and
 * the need to verify come from shared state and decide which cards show.
 */
import { isRefusal, OstrelApiError } from '@ruvo/client/calls/errors';
import { inviteTokenFrom } from '@ruvo/client/organization/work-links';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { PageTitle } from '#/design/headers/PageTitle';
import { useKeptState } from '#/design/kept-with-screen';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { Page } from '#/design/work-kit/Page';
import { useParams } from '#/features/shared/useParams';
import { refreshInvites, useWork, work } from '#/features/work/work-store';
import { sentences } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { failureText } from '#/state/connection/friendly';
import { useDoing } from '#/state/useDoing';
import { InviteCards } from './InviteCards';
import { useJoinBy } from './join-by';
import { useNeedsEmailVerify, VerifyEmailCard } from './VerifyEmailCard';

/**
 * Serves both as the field's placeholder and as the example in the card's subtitle.
 */
const EXAMPLE = 'https://…/app/work/join?token=…';

/** Into an organization: by the link of an invite, or by one that waits for the user's address. */
export function Join() {
  const { token: given } = useParams<{ token?: string }>();
  // With a token from the route the field is hidden and this text isn't used. The token is then
  // wrapped as "?token=…", so it is read by the rules for a link.
  const [link, setLink] = useKeptState('link', given ?? '');
  const joinBy = useJoinBy();
  const { doing, error, run } = useDoing<'join'>();
  const busy = doing !== null;
  /** The server wants to know first that the address is this person's. */
  const [mustVerify, setMustVerify] = useKeptState('must verify', false);
  const org = useWork((state) => state.org);
  /** Who has just joined is on their way out. */
  const isHere = useScreenFocused();
  // Only decides how strongly the join button stands out, not whether the invites show.
  const hasInvites = useWork(({ invites }) => Boolean(invites?.length));
  const email = useStore((state) => state.user?.email);
  const needsVerify = useNeedsEmailVerify();
  // A link's token may be shorter than one that is typed on its own.
  const token = inviteTokenFrom(given ? `?token=${given}` : link);

  // Without a token nothing happens. The field's submit key comes straight here, past the button
  // that explains what is missing.
  const join = async () =>
    token && run('join', (tell) => joinBy(() => work.acceptInvite(token), tell), whyNot);

  // Gives run the words for a failed join, or null when the verification card speaks in their
  // place.
  function whyNot(failure: unknown): string | null {
    // Not an error to read but a step to take, so it is caught before the other failures are put
    // into words.
    if (failure instanceof OstrelApiError && failure.code === 'not_verified') {
      setMustVerify(true);
      return null;
    }
    // A 404 gets advice on what to do next. Other failures keep their usual text.
    return isRefusal(failure, 404)
      ? 'This invite has expired or was already used. Ask for a new one.'
      : failureText(failure);
  }

  async function verified() {
    // Comes first, so the card goes away and can return if the server refuses again for the same
    // reason.
    setMustVerify(false);
    // Once the address is verified there may be invites to list, so they are fetched before the
    // join is tried again.
    await refreshInvites();
    // Saves a second press of the button. With no token it does nothing.
    await join();
  }

  // A token from the route, a present membership or an unverified address each keep the list of
  // invites away.
  const showsInvites = !given && !org && !needsVerify;
  const lead = sentences(
    given
      ? tr("You've been invited to your company's Ruvo AI.")
      : tr('Paste the invite link from your company.'),
    email && trf("You'll join as {email}.", { email }),
  );
  // At most one of the first three cards shows. A refused join brings verification for accepting.
  // Otherwise, with no token and no organization, it is either verification for the list or the
  // invites themselves. With a token from the route only the link card stands there at first. The
  // warning about a present organization waits until no join runs and the screen has focus, so a
  // person who has just joined isn't told to leave.
  return (
    <Page title="Join your organization">
      <PageTitle title="Ruvo AI for Work" lead={verbatim(lead)} />
      {mustVerify ? <VerifyEmailCard reason="accept" onVerified={verified} /> : null}
      {!mustVerify && !given && !org && needsVerify ? <VerifyEmailCard onVerified={refreshInvites} /> : null}
      {!mustVerify && showsInvites ? <InviteCards /> : null}
      <Card style={styles.card}>
        <CardHead
          icon="business-outline"
          title="Join with a link"
          subtitle={
            given
              ? 'Your invite link is ready.'
              : verbatim(trf('It looks like {example}', { example: EXAMPLE }))
          }
          lines={3}
        />
        {org && isHere && !busy ? (
          <Text style={styles.warning}>
            {verbatim(
              trf("You're already in {organization}. Leave it in Settings first.", {
                organization: org.org.name,
              }),
            )}
          </Text>
        ) : null}
        {given ? null : (
          <Field
            aria-label="Invite link"
            placeholder={EXAMPLE}
            autoCapitalize="none"
            value={link}
            onChangeText={setLink}
            onSubmitEditing={() => void join()}
          />
        )}
        <ErrorText>{error}</ErrorText>
        <View style={styles.end}>
          <Button
            size="sm"
            kind={mustVerify || (showsInvites && hasInvites) ? 'secondary' : 'primary'}
            title="Join organization"
            busy={busy}
            disabled={Boolean(org)}
            lack={token ? null : 'Fill in the field above first.'}
            onPress={() => void join()}
          />
        </View>
      </Card>
    </Page>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  warning: { ...type.small, color: colors.warnText },
  end: { alignItems: 'flex-end' },
});
