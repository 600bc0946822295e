/*
 * Puts a live card together from its header, a banner for an outdated version, its body, its
 * buttons and a note while an answer is awaited. useCardScope derives the shared state from the
 * card, and Scope and Inputs hand it down, so that parts such as ActionBar reach it without props.
 * What people fill in comes back as `inputs.values` and goes into barActions, which yields the
 * buttons to show. The choice to expand the card is read first, because the scope depends on it.
 */
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn } from '#/design/motion/entrances';
import { RESIZING } from '#/design/motion/resizing';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { CONTAINED } from '#/design/surfaces/contained';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { PicturesTogether } from '#/features/files/pictures/opened-pictures';
import { look } from '#/features/live-cards/nodes/card-look';
import { LiveNodes } from '#/features/live-cards/nodes/LiveNodes';
import { lt } from '#/i18n/live-texts';
import { useKeptChoice } from '#/state/kept-choice';
import { ActionBar } from './ActionBar';
import { barActions } from './bar-actions';
import { CardHeader } from './CardHeader';
import { Inputs, Scope } from './card-scope';
import { hasMore } from './has-more';
import { StaleBanner } from './StaleBanner';
import { TooMuch } from './TooMuch';
import { useCardScope } from './useCardScope';
import { isPending } from './vet-press';

/** A live card that people can use. */
export function CardView({ card }: { card: FoldedCard }) {
  const { spec, callId } = card;
  // One that was there before doesn't come in again.
  const [isNew] = useState(() => isPending(card));
  // The key names the call and not the version, so a newer version of the card finds the same
  // choice. Where none has been made, the card starts closed.
  const [expanded = false, setExpanded] = useKeptChoice(`card ${callId}`);
  const { scope, inputs, unsent, isOpen } = useCardScope(card, !expanded);
  const { waiting, pressed, isStale, refresh } = scope;
  // Holds the value from the first render. A card that was already stale when it appeared gets a
  // banner that is no news, while one that turns stale later gets isNews true, which lets
  // StaleBanner show a toast.
  const [wasStale] = useState(isStale);
  // When there is nothing more to show, the header gets undefined in place of false and can't be
  // pressed.
  const isLong = useMemo(() => hasMore(spec), [spec]);
  const { values } = inputs;
  // A press that came from an input carries an inputId, and then no button counts as pressed.
  // Without any press, both lookups give undefined, and so does the whole line.
  const pressedButton = pressed?.inputId === undefined ? pressed?.actionId : undefined;
  // Runs again whenever the values change. ActionBar compares the entries of the result, so it
  // isn't drawn again if they are the same objects.
  const buttons = useMemo(
    () => barActions(spec, values, unsent, pressedButton),
    [spec, values, unsent, pressedButton],
  );
  // Both Live regions stay mounted while they are empty and only their content comes and goes,
  // because a screen reader announces changes within a region that it already knows.
  return (
    <Scope value={scope}>
      <Inputs value={inputs}>
        <Animated.View
          entering={isNew ? cardIn() : undefined}
          layout={RESIZING}
          role="group"
          aria-label={spec.title}
          style={CARD_WIDTH}
        >
          <Card raised={isOpen} style={[styles.card, CONTAINED]}>
            <CardHeader
              spec={spec}
              waiting={waiting}
              expanded={isLong ? expanded : undefined}
              onTurn={() => setExpanded(!expanded)}
            />
            <Live style={!isStale && styles.absent}>
              {isStale ? <StaleBanner isNews={!wasStale} onRefresh={refresh} /> : null}
            </Live>
            <PicturesTogether>
              <LiveNodes nodes={spec.body} />
            </PicturesTogether>
            <TooMuch />
            {buttons.length > 0 ? <ActionBar actions={buttons} /> : null}
            {/* A button that was pressed here shows it by itself. */}
            <AnswerAwaited shown={waiting && !pressed} />
          </Card>
        </Animated.View>
      </Inputs>
    </Scope>
  );
}

/**
 * Shown for a wait that no press explains, such as one that was already under way when this card
 * was mounted without a press of its own.
 */
const AnswerAwaited = ({ shown }: { shown: boolean }) => (
  <Live style={shown ? styles.awaited : styles.absent}>
    {shown ? (
      <>
        <Spinner size={12} color={colors.textDim} />
        <Text style={look.detail}>{verbatim(lt('waiting'))}</Text>
      </>
    ) : null}
  </Live>
);

/**
 * The card's gap applies between children in the flow, so even an empty region would add one. The
 * absolute position of `absent` takes it out of the flow.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(5) },
    /** A region for news has no room of its own until there are some. */
    absent: { position: 'absolute' },
    awaited: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  }),
);
