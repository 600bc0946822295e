/*
 * Lists the invites that wait for the user and lets them join by one. The list comes from the
 * shared work store and is fetched here only while it is unknown. Joining goes through useJoinBy
 * inside a single run, so one join at a time holds the whole list.
 */
import { until } from '@ruvo/client/organization/ages';
import { roleLabel } from '@ruvo/client/organization/teammate-rules';
import type { OrgInvite } from '@ruvo/protocol/organization/work-records';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { refreshInvites, useWork, work } from '#/features/work/work-store';
import { currentLocale, tr, trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';
import { useDoing } from '#/state/useDoing';
import { useJoinBy } from './join-by';

/** The invites that wait for this address. */
export function InviteCards() {
  const invites = useWork((state) => state.invites);
  // doing names an invite only while its join runs. This remembers it afterwards, so that the
  // error appears on the right card.
  const [chosen, setChosen] = useState('');
  const joinBy = useJoinBy();
  const { doing: joining, error, run } = useDoing<string>();
  // Null means not fetched yet, while an empty list is an answer and causes no request.
  const isUnknown = invites === null;
  useEffect(() => {
    // Depends on the flag and not on the list, so it runs again only if the list becomes unknown
    // once more.
    if (isUnknown) void refreshInvites();
  }, [isUnknown]);

  function join(id: string) {
    setChosen(id);
    // The invite's id is the name of the run: its own button shows busy, and the others are
    // disabled until it ends.
    void run(id, (tell) => joinBy(() => work.acceptMyInvite(id), tell));
  }

  // An unknown list and an empty one both draw nothing, so the page around needs no check of its
  // own.
  return invites?.map((invite) => {
    const title = verbatim(titleOf(invite));
    return (
      <Card key={invite.id} style={styles.card}>
        <CardHead icon="business-outline" title={title} subtitle={verbatim(termsOf(invite))} lines={3} />
        <ErrorText>{chosen === invite.id ? error : null}</ErrorText>
        <AnswerRow style={styles.end}>
          {(press) => (
            <Button
              size="sm"
              title="Join"
              accessibilityLabel={speak('Join', title)}
              busy={joining === invite.id}
              disabled={joining !== null}
              onPress={() => press(() => join(invite.id))}
            />
          )}
        </AnswerRow>
      </Card>
    );
  });
}

/**
 * An invite without an inviter's name gets a sentence that does without one.
 */
const titleOf = ({ inviterName, orgName }: OrgInvite) =>
  inviterName
    ? trf('{inviter} invited you to {organization}', { inviter: inviterName, organization: orgName })
    : trf("You're invited to {organization}", { organization: orgName });

/**
 * The time left is counted from the server's clock. When until has nothing to say, the line ends
 * in "soon". In English a label "Member" reads "As member".
 */
const termsOf = ({ role, expiresAt }: OrgInvite) =>
  trf('As {role} · expires {when}', {
    // Only English writes it small wherever it stands.
    role: currentLocale() === 'en' ? roleLabel(role).toLowerCase() : tr(roleLabel(role)),
    when: until(expiresAt, ostrel.serverTime.now(), say) || tr('soon'),
  });

const styles = StyleSheet.create({
  card: { gap: space(3) },
  end: { justifyContent: 'flex-end' },
});
