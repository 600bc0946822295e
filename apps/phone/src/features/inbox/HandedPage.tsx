/*
 * Shows a browser tab that was handed to the user as an inbox card, with the assistant's message
 * and a button into the chat that the page belongs to.
 */
import { shownCommand } from '@ruvo/protocol/approvals/shown-command';
import type { BrowserTab } from '@ruvo/protocol/computers/remote-browser';
import { router } from 'expo-router';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { addressInSight } from '#/features/remote-browser/dock/address-in-sight';
import { chatOfPage } from '#/features/remote-browser/pane/page-chats';
import { InboxCard } from './InboxCard';

/** A page on which the assistant needs the user. */
export function HandedPage({ page, index }: { page: BrowserTab; index: number }) {
  const { title, url, handoff } = page;
  // Heads the card when the page has no title. The small line below is then left out, or the
  // address would stand there twice.
  const address = addressInSight(url);
  // A page for which `chatOfPage` finds no chat opens `/session/new`. The id is encoded so that a
  // slash or a question mark in it can't change the route.
  const open = () => router.navigate(`/session/${encodeURIComponent(chatOfPage(page) ?? 'new')}`);
  return (
    <InboxCard
      index={index}
      icon="browsers-outline"
      title={verbatim(shownCommand(title) || address)}
      titleLines={2}
      actions={[{ title: 'Open page', onPress: open }]}
    >
      {title ? (
        <Text numberOfLines={1} style={type.small}>
          {verbatim(address)}
        </Text>
      ) : null}
      <Text style={type.body}>{verbatim(shownCommand(handoff?.message ?? ''))}</Text>
    </InboxCard>
  );
}
