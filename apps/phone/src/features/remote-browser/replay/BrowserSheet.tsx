/*
 * Shows the browser steps of a chat in a sheet: the page of the step in view on top, the list of
 * steps below, and the replay's buttons in the footer. Tool calls are first completed with their
 * whole results, then turned into steps, and then their pictures are resolved. `useReplay` holds
 * which step is shown and whether the replay runs; title, page, rows and footer all follow from
 * its `shown` index. Rows report where they are laid out, so that the list can scroll along with
 * the replay.
 */
import { browserFrames, browserLabel } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { hostOf } from '@ruvo/client/transcript/web-host';
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { IconTile } from '#/design/icons/IconTile';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { Sheet } from '#/design/overlays/Sheet';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE, TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useResolvedShots } from '#/features/files/shots/useResolvedShots';
import { sheetShowsPage } from '#/features/remote-browser/browser-rules';
import { useWholeResults } from '#/features/thread/steps/whole-results';
import { tr, trf } from '#/i18n/lookup';
import { ActionRow } from './ActionRow';
import { AddressBar } from './AddressBar';
import { ReplayPage } from './ReplayPage';
import { useReplay } from './useReplay';

interface BrowserSheetProps {
  open: boolean;
  onClose: () => void;
  /** Every browser step of the chat. */
  calls: ToolStep[];
  /** The one to begin with. */
  focusId: string | null;
  /** The chat goes on. */
  live: boolean;
}

/** What the assistant did in a browser, step by step. It also serves when that browser is long gone. */
export function BrowserSheet({ open, onClose, calls, focusId, live }: BrowserSheetProps) {
  // Pictures make results long.
  const { steps: whole } = useWholeResults(calls, () => open);
  // The memo hands on the same list of frames until `whole` changes, so a render caused by the
  // replay alone doesn't work them out again.
  const steps = useResolvedShots(
    useMemo(() => browserFrames(whole), [whole]),
    live,
  );
  // In the same order as `steps`, because `shown` is used as an index into both the steps and the
  // rows.
  const ids = steps.map(({ callId }) => callId);
  const { shown, isChosen, playing, ...replay } = useReplay({ open, ids, focusId });
  // Undefined when there are no steps. Then the footer is left out, and the sheet shows its
  // general title and a note.
  const step = steps[shown];
  const pictures = steps.filter(({ image }) => image).length;
  // One picture alone gives nothing to play, so the replay buttons need at least two.
  const hasReplay = pictures > 1;
  // A step that runs in a live chat is told to the rule as well, beside the number of pictures.
  const hasPage = sheetShowsPage(pictures, live && step?.status === 'running');

  const list = useRef<ScrollView>(null);
  // The top of each row by its index, as `onLayout` reports it. It is a ref because a new place
  // needs no new render.
  const places = useRef(new Map<number, number>());
  /** The row before it stays in sight, too. */
  const bringIntoSight = useCallback((index: number, animated: boolean) => {
    // A row that hasn't been laid out yet has no place, and nothing scrolls. A row at 132 scrolls
    // the list to 88, which leaves 44 points above it.
    const y = places.current.get(index);
    if (y !== undefined) list.current?.scrollTo({ y: y - ROW_ABOVE, animated });
  }, []);
  // Follows the replay as well as a chosen row, since both change `shown`.
  useEffect(() => bringIntoSight(shown, !REDUCED_MOTION), [shown, bringIntoSight]);

  // `shown` counts from zero, so the third of five steps has index 2 and reads "Step 3 of 5".
  // "Latest" is offered only after somebody has chosen a step.
  const footer = step && (
    <View style={styles.footer}>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.count}>
        {verbatim(trf('Step {n} of {total}', { n: shown + 1, total: steps.length }))}
      </Text>
      {hasReplay && isChosen ? (
        <Button
          kind="ghost"
          size="sm"
          title="Latest"
          accessibilityLabel="Go to latest"
          onPress={replay.follow}
        />
      ) : null}
      {hasReplay ? (
        <Button
          size="sm"
          icon={playing ? 'pause' : 'play'}
          title={playing ? 'Pause' : 'Replay'}
          accessibilityLabel={playing ? 'Pause replay' : 'Replay'}
          onPress={playing ? replay.pause : replay.play}
        />
      ) : null}
    </View>
  );
  // When the list's content changes size, the shown row is brought back at once, without
  // animation; this also helps when the effect ran before the rows had places. The View around
  // each row must stay a direct child of the list, because `onLayout` measures from the parent.
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={step ? verbatim(tr(browserLabel(step.action))) : 'Browser'}
      maxHeight="92%"
      scroll={false}
      footer={footer}
    >
      {step ? (
        <View style={styles.body}>
          <View style={styles.head}>
            <IconTile
              icon={step.action.where === 'user' ? 'laptop-outline' : 'cloud-outline'}
              color={colors.textDim}
            />
            <Text numberOfLines={1} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
              {verbatim(step.title || hostOf(step.url) || tr('New tab'))}
            </Text>
            <IconButton icon="close" label="Close browser view" bg={colors.hover} onPress={onClose} />
          </View>
          {hasPage ? (
            <View style={styles.window}>
              <AddressBar url={step.url} />
              <ReplayPage step={step} />
            </View>
          ) : (
            <Text style={styles.note}>Ruvo’s browser has closed. Pictures from this run weren’t kept.</Text>
          )}
          <ScrollView
            ref={list}
            onContentSizeChange={() => bringIntoSight(shown, false)}
            showsVerticalScrollIndicator={false}
            style={styles.list}
          >
            {steps.map((one, index) => (
              <View
                key={one.callId}
                onLayout={({ nativeEvent }) => places.current.set(index, nativeEvent.layout.y)}
              >
                <ActionRow
                  index={index}
                  step={one}
                  chosen={index === shown}
                  past={index < shown}
                  call={calls.find(({ id }) => id === one.callId)}
                  onPress={replay.choose}
                />
              </View>
            ))}
          </ScrollView>
        </View>
      ) : (
        <Text style={styles.note}>Ruvo hasn’t used a browser in this chat yet.</Text>
      )}
    </Sheet>
  );
}

/**
 * In points, taken off the row's own top before scrolling.
 */
const ROW_ABOVE = 44;

/**
 * `body` and `list` may shrink, so a long list scrolls within the sheet. The list is as high as
 * its rows until it reaches 260.
 */
const styles = themed(() =>
  StyleSheet.create({
    body: { flexShrink: 1, gap: space(3) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    title: { ...type.heading, flex: 1 },
    window: {
      overflow: 'hidden',
      borderRadius: radius.md,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    list: { flexGrow: 0, flexShrink: 1, maxHeight: 260 },
    note: { ...type.body, color: colors.textDim, paddingVertical: space(4), textAlign: 'center' },
    footer: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    count: { ...type.small, flex: 1, fontVariant: ['tabular-nums'] },
  }),
);
