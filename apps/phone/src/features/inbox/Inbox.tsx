/*
 * Gathers what waits for the user from seven lists and shows each list as a section of cards. Six
 * of them come from the account store or from selectors and hooks beside it, and the class invites
 * from a hook of their own. The loads started here hand nothing back to the component: it only
 * waits for them to end and reads the lists from where they are kept. Whether they have ended
 * decides between a skeleton, a failure bar and the empty state. The sheet for a credential
 * request stands outside the scrolling list and is steered by two pieces of state.
 */
import type { CredentialRequest } from '@ruvo/client/account/account-types';
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import { router } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { goToPlace } from '#/design/headers/go-to-place';
import { PageTitle } from '#/design/headers/PageTitle';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { FailureBar } from '#/design/status/FailureBar';
import { Refresh } from '#/design/status/Refresh';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { useHeld } from '#/design/status/useHeld';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { relTime } from '#/i18n/ages';
import { comma, joined, joinedBy } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { useStore } from '#/state/account/account-store';
import { attentionConnections, waitingChats } from '#/state/account/selectors';
import {
  refreshConnections,
  refreshHandedPages,
  refreshInbox,
  refreshNeedsYou,
  refreshNodeApprovals,
  refreshPaymentMethods,
  refreshSessions,
} from '#/state/lifecycle/account-loads';
import { reviewNodeApproval } from '#/state/lifecycle/node-approvals';
import { useClassInvites } from './class-invites';
import { failedLists } from './failed-lists';
import { HandedPage } from './HandedPage';
import { InboxCard } from './InboxCard';
import { InviteCard } from './InviteCard';
import { NothingHere } from './NothingHere';
import { RequestSheet } from './RequestSheet';
import { useInboxPayments } from './useInboxPayments';
import { WaitingChat } from './WaitingChat';

/** All that waits for the user, and the ways to decide it. What is asked in a chat is answered there. */
export function Inbox() {
  // Ids and not whole chats: `WaitingChat` looks up its own session, and copes when there is none.
  const chats = useStore(waitingChats);
  const pages = useStore((state) => state.handedPages);
  const approvals = useStore((state) => state.nodeApprovals);
  const payments = useInboxPayments();
  const requests = useStore(pendingRequests);
  const connections = useStore(attentionConnections);
  // Set by "Enter securely" and not cleared on closing. The sheet is open only while `openId`
  // matches it and the request is still among the pending ones, so an answer that removes the
  // request closes the sheet too.
  const [request, setRequest] = useState<CredentialRequest | null>(null);
  /** The request whose sheet is open. `request` stays with its sheet while that closes. */
  const [openId, setOpenId] = useState<string | null>(null);
  const { scrolled, scrollProps } = useScrolled();
  // One instance serves the whole screen. The cards get it as a prop, so that they share the
  // answer that is under way, and its `reload` and `error` feed the refresh and the failure bar.
  const classes = useClassInvites();
  const invites = classes.invites ?? [];
  const failures = useStore((state) => state.failures);
  // Undefined when none of the inbox's lists has failed. While it says something, neither the
  // empty state nor the skeleton is shown, since an empty list may then just be one that didn't
  // load.
  const problem = failedLists(failures, classes.error);
  const isLoaded = useStore((state) => state.connections !== null && state.sessionsLoaded);
  // Turns true when the four loads of `LISTS` have resolved, and is never set back. A later
  // refresh therefore doesn't make an empty inbox look unknown again.
  const [isAsked, setAsked] = useState(false);
  // Runs once, when the screen is mounted. `LISTS` is declared further down, which works because
  // the effect reads it only after the module has been evaluated.
  useEffect(() => {
    void Promise.all(LISTS.map((load) => load())).then(() => setAsked(true));
    // Kept apart from the lists, so that slow payment methods don't hold back `isAsked` and with
    // it the empty state.
    void refreshPaymentMethods();
  }, []);
  // Serves both the pull to refresh and the retry of the failure bar. It loads more than the
  // effect above does: sessions, connections and class invites are asked for again as well.
  const refresh = () =>
    Promise.all([refreshSessions, refreshConnections, classes.reload, ...LISTS].map((load) => load()));

  // Invites that haven't loaded count as an empty list here, so this alone doesn't prove that
  // nothing waits. `isKnown` has to be true as well before the screen says so.
  const isEmpty = [chats, pages, approvals, payments, requests, invites, connections].every(
    ({ length }) => length === 0,
  );
  // Needs all sources: with the four lists asked for and the sessions loaded, but `connections` or
  // `invites` still null, it stays false.
  const isKnown = isAsked && isLoaded && classes.invites !== null;
  // The skeleton is for an inbox that is empty, not yet known and without a failure to show. A
  // single waiting item ends that condition, as the cards then fill the screen.
  const isSlow = useHeld(isEmpty && !isKnown && !problem, PATIENCE_MS);
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Inbox" scrolled={scrolled} />
      <ScrollView
        {...scrollProps}
        keyboardDismissMode="on-drag"
        refreshControl={<Refresh onRefresh={refresh} />}
        contentContainerStyle={styles.page}
      >
        <PageTitle title="Inbox" lead={isEmpty ? undefined : 'Things that need you.'} />
        <FailureBar failure={problem} onRetry={() => void refresh()} />
        {isEmpty && isKnown && !problem ? <NothingHere /> : null}
        {isSlow ? <SkeletonRows n={2} /> : null}
        <Section title="Chats">
          {chats.map((id, index) => (
            <WaitingChat key={id} id={id} index={index} />
          ))}
        </Section>
        <Section title="Ruvo’s browser">
          {pages.map((page, index) => (
            <HandedPage key={page.id} page={page} index={index} />
          ))}
        </Section>
        <Section title="Your computer is asking">
          {approvals.map(({ id, nodeName, summary }, index) => (
            <InboxCard
              key={id}
              index={index}
              icon="laptop-outline"
              title={verbatim(nodeName)}
              titleLines={1}
              actions={[{ icon: 'finger-print', title: 'Review', onPress: () => reviewNodeApproval(id) }]}
            >
              <Text numberOfLines={2} style={type.body}>
                {verbatim(shownCommand(summary))}
              </Text>
            </InboxCard>
          ))}
        </Section>
        <Section title="Payments to approve">
          {payments.map((payment) => (
            <PaymentCard key={payment.id} p={payment} onOpenChat={chatOpener(payment.sessionId)} />
          ))}
        </Section>
        <Section title="Credential requests">
          {requests.map((item, index) => (
            <InboxCard
              key={item.id}
              index={index}
              icon="key-outline"
              title={verbatim(shownCommand(item.service ?? ''))}
              actions={[
                {
                  icon: 'lock-closed-outline',
                  title: 'Enter securely',
                  onPress() {
                    // Both are needed: `request` mounts the sheet with its content, and `openId`
                    // opens it. Closing resets only `openId`, so pressing the button again opens
                    // the same request once more.
                    setRequest(item);
                    setOpenId(item.id);
                  },
                },
              ]}
            >
              <Text style={type.small}>{verbatim(aboutRequest(item))}</Text>
              {item.reason ? <Text style={type.body}>{verbatim(shownCommand(item.reason))}</Text> : null}
            </InboxCard>
          ))}
        </Section>
        <Section title="Class invites">
          {invites.map((invite, index) => (
            <InviteCard key={invite.classId} index={index} invite={invite} classes={classes} />
          ))}
        </Section>
        <Section title="Connections">
          {connections.map(({ id, name, unlocks }, index) => (
            <InboxCard
              key={id}
              index={index}
              icon="alert-circle-outline"
              color={colors.warnText}
              title={verbatim(trf('Reconnect {name}', { name: serviceName({ id, name }) }))}
              actions={[
                {
                  kind: 'secondary',
                  title: 'Reconnect',
                  accessibilityLabel: speak('Reconnect', verbatim(serviceName({ id, name }))),
                  // The id travels along as `focus`, which tells the connections page which of
                  // them was meant.
                  onPress: () => goToPlace({ pathname: '/connections', params: { focus: id } }),
                },
              ]}
            >
              <Text style={type.body}>
                {verbatim(joinedBy(comma(), ...(unlocks ?? []).map((unlock) => tr(unlock))))}
              </Text>
            </InboxCard>
          ))}
        </Section>
      </ScrollView>
      {request ? (
        <RequestSheet
          request={request}
          isOpen={openId === request.id && requests.some(({ id }) => id === request.id)}
          // The reply to an earlier answer may come while the next request is being answered.
          onClose={() => setOpenId((id) => (id === request.id ? null : id))}
        />
      ) : null}
    </View>
  );
}

/** Mostly nothing waits, and that is soon known. */
const PATIENCE_MS = 600;

/** They are asked for anew whenever somebody looks. */
const LISTS = [refreshInbox, refreshNeedsYou, refreshHandedPages, refreshNodeApprovals];

/**
 * A request without a status counts as pending, because the default stands in for undefined. The
 * sheet's `isOpen` looks at this same list, so a request that gets another status loses its card
 * and its open sheet together.
 */
const pendingRequests = (state: { credentialRequests: readonly CredentialRequest[] }) =>
  state.credentialRequests.filter(({ status = 'pending' }) => status === 'pending');

/** What is asked for, and since when. */
const aboutRequest = ({ fields = [], createdAt }: CredentialRequest): string =>
  joined(...fields.map(({ label }) => tr(label)), relTime(createdAt));

/**
 * Gives undefined for a missing or empty session id, and not a function that does nothing, so that
 * the payment card can tell that there is no chat to open.
 */
const chatOpener = (sessionId: string | null | undefined) =>
  sessionId ? () => router.navigate(`/session/${encodeURIComponent(sessionId)}`) : undefined;

/**
 * Takes an array, as `map` returns it, so that `length` is the number of cards. With none, the
 * title goes too, and no empty heading is left behind.
 */
const Section = ({ title, children }: { title: string; children: ReactNode[] }) =>
  children.length > 0 ? (
    <>
      <SectionTitle>{title}</SectionTitle>
      <View style={styles.cards}>{children}</View>
    </>
  ) : null;

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16) },
  cards: { gap: space(3) },
});
