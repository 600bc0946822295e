/*
 * Draws the card of one run: its head, a row for each helper, what was spent, the latest notice
 * and, while it is active, a button that stops them all. Whether the run is active decides about
 * the stop buttons, the order of the rows and the folding. The card keeps the ids it showed last
 * in its own state, and hands them to keepPlaces on the next render. The choice to unfold is kept
 * under the run's id, apart from other runs.
 */
import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus, memberRows } from '@ruvo/client/helper-teams/run-views';
import { isMemberActive, isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { cardIn } from '#/design/motion/entrances';
import { RESIZING } from '#/design/motion/resizing';
import { NoticeBar } from '#/design/status/NoticeBar';
import { Card } from '#/design/surfaces/Card';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { stopRun } from '#/features/helper-teams/state/actions';
import { useKeptChoice } from '#/state/kept-choice';
import { keepPlaces } from './keep-places';
import { Member } from './Member';
import { RunHead } from './RunHead';
import { RunSpend } from './RunSpend';
import { useAsking } from './useAsking';
import { useStopping } from './useStopping';

interface RunCardProps {
  run: SwarmRun;
  /** The assistant has told what came of it. */
  isTold?: boolean;
}

/** Who works on what, for as long as the helpers do. Afterwards they fold up, so that the reply is seen. */
export const RunCard = memo(({ run, isTold = false }: RunCardProps) => {
  const isActive = isSwarmRunActive(effectiveRunStatus(run));
  // Folded unless a choice was kept. It has no effect until canFold is true, so an active run
  // shows its helpers even if this is false.
  const [isOpen = false, setOpen] = useKeptChoice(`team ${run.id}`);
  const [places, setPlaces] = useState<readonly string[]>([]);
  // While the run is active, the ids shown last go in along with the current rows. Afterwards an
  // empty list goes in, and the earlier order has no more say.
  const rows = keepPlaces(isActive ? places : [], memberRows(run));
  const ids = rows.map(({ member }) => member.id);
  // React allows a component to set its own state while rendering, and renders it again before its
  // children. The comparison ends that loop, so keepPlaces must return the same order when given
  // its own result. The ids are joined because the array is a new one on each render.
  if (ids.join() !== places.join()) setPlaces(ids);
  const asking = useAsking(run);
  // Both are needed: helpers at work stay in sight, and so does a finished run until the reply has
  // gone on after it.
  const canFold = isTold && !isActive;
  // Only the last notice is shown. A run without any gives undefined, and the bar then gets null
  // as its text.
  const notice = run.notices.at(-1);
  const isWarning = notice?.level === 'warn';
  // The head gets expanded as undefined, not false, when there is nothing to fold, which tells
  // that case from a list that is folded.
  return (
    <Animated.View entering={cardIn()} layout={RESIZING}>
      <Card style={styles.card}>
        <RunHead
          run={run}
          helpers={rows.length}
          expanded={canFold && rows.length > 0 ? isOpen : undefined}
          onTurn={() => setOpen(!isOpen)}
        />
        {rows.length === 0 || (canFold && !isOpen) ? null : (
          <View style={styles.helpers}>
            {rows.map(({ member, indent }) => (
              <Member
                key={member.id}
                member={member}
                indent={indent}
                asking={asking.has(member.id)}
                canStop={isActive && isMemberActive(member.status)}
              />
            ))}
          </View>
        )}
        {/* It comes once something was spent, and moves no helper then. */}
        <RunSpend run={run} />
        <NoticeBar
          text={notice ? verbatim(notice.text) : null}
          tone={isWarning ? 'warn' : undefined}
          mark={
            <Icon
              name="alert-circle-outline"
              size={16}
              color={isWarning ? colors.warnText : colors.textDim}
            />
          }
        />
        {isActive ? <StopAll run={run} /> : null}
      </Card>
    </Animated.View>
  );
});

/**
 * Rendered only while the run is active. It stops the whole run in one call instead of going
 * through the helpers, and is disabled while that is under way, so that it can't be pressed twice.
 */
function StopAll({ run }: { run: SwarmRun }) {
  const [isStopping, stop] = useStopping(() => stopRun(run));
  return (
    <Button
      kind="secondary"
      size="md"
      icon="stop"
      title={isStopping ? 'Stopping…' : 'Stop all'}
      hint="Stop all helpers"
      disabled={isStopping}
      onPress={stop}
    />
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  helpers: { gap: space(0.5) },
});
