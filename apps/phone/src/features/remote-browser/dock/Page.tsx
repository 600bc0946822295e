import { type KnownTab, tabStatus, userCanDrive } from '@ruvo/client/remote-browser/tabs';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHeir } from '#/design/motion/useHeir';
import { Pill } from '#/design/status/Pill';
import { Spinner } from '#/design/status/Spinner';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { textOf } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { BrowserPane } from '#/features/remote-browser/pane/browser-pane';
import { useSelected } from '#/state/useSelected';
import { FramePicture } from './FramePicture';
import { PageCursor } from './PageCursor';
import { Presses } from './Presses';
import { useTouches } from './useTouches';

interface PictureProps {
  pane: BrowserPane;
  tab: KnownTab;
}

interface PageProps extends PictureProps {
  /** Hears of the mouse. */
  mouse: object;
  /** Somebody pressed something in the page. */
  onPress: () => void;
}

/** Before the first picture has come. */
const USUAL_RATIO = 1.6;

/**
 * The page as the assistant's browser shows it, as large as there is room. Its user can press and scroll it. Typing below
 * doesn't draw it again.
 */
export const Page = memo(function Page({ pane, tab, mouse, onPress }: PageProps) {
  const [stage, setStage] = useState({ width: 0, height: 0 });
  const ratio = useSelected(pane.frames, (frames) => {
    const frame = frames.get(tab.id);
    return frame ? frame.w / frame.h : USUAL_RATIO;
  });
  const width = Math.min(stage.width, stage.height * ratio);
  const box = { width, height: width / ratio };
  const canDrive = userCanDrive(tab);
  const inputs = pane.inputsOf(tab.id);
  const isSilent = useSelected(pane.hearing.isSilent, (silent) => silent);
  const touches = useTouches({
    tabId: tab.id,
    frame: () => pane.frames.getState().get(tab.id),
    box,
    canDrive,
    onInput(input) {
      if (input.type === 'click') onPress();
      inputs.add(input);
    },
  });
  // When the field for typing goes, the next letters must press nothing.
  const heir = useHeir(canDrive);
  return (
    <View {...heir} onLayout={({ nativeEvent }) => setStage(nativeEvent.layout)} style={styles.stage}>
      {width > 0 ? (
        <View
          {...touches}
          {...mouse}
          accessible
          role="img"
          aria-label={textOf(canDrive ? 'Browser page. Tap and drag to use it.' : 'Browser page')}
          testID="browser-page"
          style={[styles.page, box, tab.closed && { opacity: 0.55 }]}
        >
          <View style={styles.content}>
            <Picture pane={pane} tab={tab} />
            <PageCursor pane={pane} tab={tab} size={box} />
            <Presses inputs={inputs} size={box} />
          </View>
          <View style={[styles.edge, tab.handoff && styles.handedOver]} />
        </View>
      ) : null}
      <Live style={styles.note}>
        {isSilent ? (
          <View style={styles.silent}>
            <Pill tone="warn" label="Reconnecting…" />
          </View>
        ) : null}
      </Live>
    </View>
  );
});

/** The only part that is drawn again with every picture. */
function Picture({ pane, tab }: PictureProps) {
  const frame = useSelected(pane.frames, (frames) => frames.get(tab.id));
  const isOver = useSelected(
    pane.state,
    // That of a window which the user has just opened is on its way.
    ({ streaming, handed }) => !handed && ['finished', 'closed'].includes(tabStatus(tab, streaming)),
  );
  if (frame) return <FramePicture frame={frame} />;
  return (
    <View style={styles.waiting}>
      {isOver ? <Text style={type.small}>No picture</Text> : <Spinner color={colors.textDim} />}
    </View>
  );
}

/** A browser must not scroll the chat with the finger that scrolls the page. */
const OWN_TOUCHES: object = { touchAction: 'none', userSelect: 'none' };

const styles = themed(() =>
  StyleSheet.create({
    stage: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    // Pages are measured from the left.
    page: { direction: 'ltr', borderRadius: radius.xs, backgroundColor: colors.hover, ...OWN_TOUCHES },
    content: {
      ...StyleSheet.absoluteFill,
      borderRadius: radius.xs,
      overflow: 'hidden',
      pointerEvents: 'none',
    },
    note: { position: 'absolute', bottom: space(2), maxWidth: '90%', pointerEvents: 'none' },
    // Pills let through what is behind them.
    silent: { borderRadius: radius.full, backgroundColor: colors.surface },
    waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    edge: {
      ...StyleSheet.absoluteFill,
      borderRadius: radius.xs,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.hairline,
      pointerEvents: 'none',
    },
    handedOver: { borderWidth: 2, borderColor: colors.warning },
  }),
);
