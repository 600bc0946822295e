import { isBrowserTool } from '@ruvo/client/chats/browser-tools';
import { browserFrames } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { memo, useCallback, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { pop } from '#/design/motion/entrances';
import { space } from '#/design/theme';
import { useResolvedShots } from '#/features/files/shots/useResolvedShots';
import { Collapse } from './Collapse';
import { EarlierSteps, FewerSteps } from './EarlierSteps';
import { groupRows, shownSteps } from './group-rows';
import { changeGroupView, useGroupView } from './group-views';
import { OpenedStep } from './OpenedStep';
import { StepResults } from './StepResults';
import { StepRow } from './StepRow';
import { StepRows } from './StepRows';
import { StepsStrip } from './StepsStrip';
import { WatchLive } from './WatchLive';
import { useWholeResults } from './whole-results';

export interface ToolGroupProps {
  calls: ToolStep[];
  /** Shows the assistant's browser as it was at this step. */
  onOpenBrowser?: (stepId: string) => void;
  /** The turn goes on. */
  live?: boolean;
  /** Nothing more will join this group. As when the turn has ended, when left out. */
  settled?: boolean;
  /** What became of a step's approval, by the step's id. */
  answered?: ReadonlyMap<string, string>;
}

/** A run of tool calls: its newest step while it goes on, one line once it is over, and everything for those who ask. */
export const ToolGroup = memo((props: ToolGroupProps) => {
  const { onOpenBrowser, live = false, settled = !live, answered } = props;
  const id = props.calls[0]?.id ?? '';
  const view = useGroupView(id);
  const { steps: calls, failure, retry } = useWholeResults(props.calls, (step) => step.id === view.opened);
  const steps = useMemo(() => shownSteps(calls), [calls]);
  const frames = useResolvedShots(
    useMemo(() => browserFrames(calls), [calls]),
    live,
  );
  const toggle = useCallback(
    (step: string) => changeGroupView(id, ({ opened }) => ({ opened: opened === step ? null : step })),
    [id],
  );
  if (calls.length === 0) return null;

  const { rows, folded, hidden } = groupRows(steps, settled, view);
  const draw = (step: ToolStep, index: number) => {
    const frame = frames.find(({ callId }) => callId === step.id);
    const isOpen = step.id === view.opened;
    const isComing = isOpen && step.result?.partial !== undefined && !failure;
    const isNewest = index === rows.length - 1;
    return (
      <Animated.View
        // One step gives its place to the next, without taking the row from under a finger or a screen reader.
        key={isNewest && !folded ? 'newest' : step.id}
        // What is scrolled back into sight was there before.
        entering={step.status === 'running' ? pop() : undefined}
      >
        <StepRow
          c={step}
          open={isOpen}
          isComing={isComing}
          onPress={(frame && isBrowserTool(step.name) && onOpenBrowser) || toggle}
          answered={answered?.get(step.id)}
          right={
            hidden > 0 && isNewest ? (
              <EarlierSteps count={hidden} onPress={() => changeGroupView(id, () => ({ expanded: true }))} />
            ) : null
          }
        />
        {isOpen && !isComing ? (
          <OpenedStep key={step.id} c={step} frame={frame} onOpenBrowser={onOpenBrowser} onRetry={retry} />
        ) : null}
      </Animated.View>
    );
  };
  const list = <StepRows steps={rows} draw={draw} />;

  return (
    <View style={styles.group}>
      {folded ? (
        <View>
          <StepsStrip
            calls={steps}
            open={view.unfolded === true}
            onToggle={() => changeGroupView(id, ({ unfolded }) => ({ unfolded: !unfolded }))}
          />
          <Collapse open={view.unfolded === true}>
            <View style={styles.rows}>{list}</View>
          </Collapse>
        </View>
      ) : (
        <View style={styles.rows}>
          {list}
          {view.expanded && steps.length > 1 ? (
            <FewerSteps onPress={() => changeGroupView(id, () => ({ expanded: false }))} />
          ) : null}
        </View>
      )}
      {live && onOpenBrowser ? <WatchLive steps={steps} onOpenBrowser={onOpenBrowser} /> : null}
      <StepResults steps={steps} calls={calls} />
    </View>
  );
});

const styles = StyleSheet.create({
  group: { gap: space(2) },
  // The touch areas of two rows meet in the middle.
  rows: { gap: space(1) },
});
