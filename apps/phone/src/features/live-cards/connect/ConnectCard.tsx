/*
 * Draws the card with which a chat asks for a service, from the request until the assistant goes
 * on. The entry of the call says what is asked for, `useAskedService` how the service stands, and
 * `useAskProgress` how far the request is; `askWords` turns these into text. A press starts the
 * chat's shared connecting flow or opens the page of all services. The card must be drawn inside
 * `ConnectInChat`, as `useConnectInChat` throws elsewhere.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { CheckMark } from '#/design/icons/CheckMark';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn } from '#/design/motion/entrances';
import { RESIZING } from '#/design/motion/resizing';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ServiceTile } from '#/features/connections/ServiceTile';
import type { ConnectEntry } from '#/features/live-cards/thread/connect-thread';
import { useLive } from '#/features/live-cards/thread/live-context';
import { lt } from '#/i18n/live-texts';
import { askWords, isSetUpElsewhere } from './ask-words';
import { useConnectInChat } from './ConnectInChat';
import { showService } from './show-service';
import { useAskedService } from './useAskedService';
import { useAskProgress } from './useAskProgress';

/** A service that the assistant needs, to be connected right here. */
export function ConnectCard({ callId }: { callId: string }) {
  const entry = useLive().thread.connect.get(callId);
  // A call without an entry draws nothing. The hooks that need an entry sit in a component of
  // their own, so they run only when there is one.
  return entry ? <AskedService entry={entry} /> : null;
}

function AskedService({ entry }: { entry: ConnectEntry }) {
  const { ask } = entry;
  const { connect, busy, panel } = useConnectInChat();
  const service = useAskedService(ask.id);
  // The flow is shared by the whole chat, and `busy` may name the service of another card.
  const isWorking = busy === ask.id;
  // Stays true as long as the card is mounted. With it the chat goes on at once when the service
  // is there, instead of leaving other devices 4000 ms to go first.
  const [isBegun, setBegun] = useState(false);
  const { isDone, goOn, isAnswered } = useAskProgress(entry, service, isBegun);
  // Empty words are how `askWords` leaves something out: without a detail or a button, that part
  // isn't drawn.
  const { title, detail, button } = askWords({ ask, service, isDone, isWorking });
  // One that was there before doesn't come in again.
  const { streaming } = useLive();
  // State keeps its first value, so a card first drawn during an answer counts as new, and the end
  // of that answer doesn't change this.
  const [isNew] = useState(streaming);

  const titleLines = useMostLines(2);
  const detailLines = useMostLines(3);

  const begin = () => {
    // The service is null until the connections are known. The button is disabled for as long,
    // too.
    if (!service) return;
    setBegun(true);
    // Nothing waits for `connect`: the card learns the outcome from the connection that
    // `useAskedService` reads. Both ways count as begun here, also the one that leads to the other
    // page.
    if (isSetUpElsewhere(service)) showService(ask.id);
    else void connect(service, { access: ask.access });
  };
  // Until the service is known, the tile makes do with the ask itself. The spinner gives way as
  // soon as the service is there, even if the flow is still busy. The last `Live` stays mounted
  // while it is empty, so that its text arrives in a region that already exists; `absent` takes it
  // out of the layout, where it would otherwise add a gap.
  return (
    <Animated.View
      entering={isNew ? cardIn() : undefined}
      layout={RESIZING}
      role="group"
      aria-label={title}
      style={CARD_WIDTH}
    >
      <Card style={styles.card}>
        <Live style={styles.top}>
          {isDone ? <CheckMark /> : <ServiceTile service={service ?? ask} />}
          <View style={styles.texts}>
            <Text
              role="heading"
              aria-level={2}
              numberOfLines={titleLines}
              maxFontSizeMultiplier={TITLE_MAX_SCALE}
              style={isDone ? styles.done : type.heading}
            >
              {verbatim(title)}
            </Text>
            {detail ? (
              <Text numberOfLines={detailLines} style={styles.detail}>
                {verbatim(detail)}
              </Text>
            ) : null}
          </View>
          {isWorking && !isDone ? <Spinner size={16} color={colors.textDim} /> : null}
        </Live>
        {button ? (
          <Button
            size="md"
            title={verbatim(button)}
            disabled={!service}
            onPress={begin}
            style={styles.button}
          />
        ) : null}
        {goOn ? (
          <Button size="md" title={verbatim(lt('connContinue'))} onPress={goOn} style={styles.button} />
        ) : null}
        <Live style={isDone && isAnswered ? styles.answered : styles.absent}>
          {isDone && isAnswered ? (
            <>
              <Spinner size={12} color={colors.textDim} />
              <Text style={styles.detail}>{verbatim(lt('connContinuing'))}</Text>
            </>
          ) : null}
        </Live>
        {panel(ask)}
      </Card>
    </Animated.View>
  );
}

/**
 * In `texts`, `flex: 1` with `minWidth: 0` lets the words become narrower than their content, so a
 * long title wraps or is cut instead of pushing the spinner out of the row.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    top: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    texts: { flex: 1, minWidth: 0, gap: 2 },
    done: { ...type.body, fontWeight: '500', color: colors.textDim },
    detail: { ...type.small, color: colors.textDim },
    button: { alignSelf: 'flex-end' },
    answered: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    /** A region for news has no room of its own until there are some. */
    absent: { position: 'absolute' },
  }),
);
