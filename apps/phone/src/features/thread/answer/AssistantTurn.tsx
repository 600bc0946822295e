/*
 * Draws one answer from its Turn: status, plan and thinking above, then text and steps, approvals,
 * an error, changes and a footer. The text runs through a store that useRevealed fills frame by
 * frame. TurnParts reads the growing text from it, while this component only learns when it is
 * whole, so it isn't drawn again with every frame. The turn's status decides what else appears:
 * errors on failure, changes after streaming, footer and menu on a finished answer with text.
 */
import type { AskedPayments } from '@ruvo/client/payments/place-payments';
import { questionKey } from '@ruvo/client/transcript/approval-answers';
import { settlePlan } from '@ruvo/client/transcript/turn-views';
import type { ToolStep, Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import { withoutTypedSecrets } from '@ruvo/client/transcript/typed-secrets';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { HoldArea } from '#/design/buttons/HoldArea';
import { tap } from '#/design/buttons/haptic';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { space } from '#/design/theme';
import { ApprovalCard } from '#/features/approvals/ApprovalCard';
import { useFoldedApprovals } from '#/features/approvals/useFoldedApprovals';
import { ChangesCard } from '#/features/thread/changes/ChangesCard';
import { Speaker } from '#/features/thread/list/Speaker';
import { useEntrance } from '#/features/thread/list/useEntrance';
import { PlanCard } from '#/features/thread/plan/PlanCard';
import { planOf } from '#/features/thread/plan/plan';
import { ThinkingPanel } from '#/features/thread/status/ThinkingPanel';
import { TurnStatus } from '#/features/thread/status/TurnStatus';
import { AnswerMenu } from './AnswerMenu';
import { ErrorBox } from './ErrorBox';
import { Footer } from './Footer';
import { TurnParts } from './TurnParts';
import { turnSlots } from './turn-slots';
import { useIsWhole, useRevealed } from './useSmoothText';

export interface AssistantTurnProps {
  t: Turn;
  /**
   * Gets the whole turn and approval along with the choice. Without it the approval cards are
   * still drawn, but with no handler.
   */
  onAnswer?: (turn: Turn, approval: TurnApproval, choice: ApprovalChoice) => void;
  /** What the assistant wanted to pay in this turn. */
  payments?: AskedPayments;
  /** The assistant's last look at a web page before this turn. */
  look?: ToolStep;
  /** Shows the assistant's browser as it was at this step. */
  onOpenBrowser?: (stepId: string) => void;
  onRetry?: () => void;
  /**
   * This and onContinueNew aren't read here by name: they reach ErrorBox through the spread props,
   * so their names have to match there.
   */
  onContinue?: () => void;
  onContinueNew?: (turnId: string) => void;
  /** Stands at the end of its first line. */
  corner?: ReactNode;
  /** Stands in the place of its text. */
  words?: ReactNode;
}

/** Everything that the assistant did and said in answer to a message. */
export function AssistantTurn(props: AssistantTurnProps) {
  const { t, onAnswer, payments, look, onOpenBrowser, onRetry } = props;
  const { id, text, steps, status, approvals = [], thinking } = t;
  const live = status === 'streaming';
  // Keeps the value of the first render, so it stays true after the stream ends. An answer that
  // was seen streaming fades its footer in and marks its error as news; one that was already
  // finished when it was mounted does neither.
  const [beganLive] = useState(live);
  const revealed = useRevealed(text, live);
  // Turns true when the stream is over and the last characters are revealed, which may be some
  // frames after the status changes. The footer waits for it so as not to stand below text that
  // still grows.
  const isWhole = useIsWhole(revealed, text, live);
  const ownSteps = turnSlots.useOwnSteps(t);
  // TurnParts gets this list, while the running check below uses ownSteps. The memo keeps the same
  // array between renders, which spares TurnParts from working out its parts again.
  const shownSteps = useMemo(() => withoutTypedSecrets(ownSteps, look), [ownSteps, look]);
  // Read from all steps and not from ownSteps, so a plan still shows when its step has no row of
  // its own. The status is needed too, as the plan is settled by how the turn stands.
  const plan = useMemo(() => settlePlan(planOf(steps), status), [steps, status]);
  // folded holds indexes into t.approvals, so the list below must be mapped in its own order and
  // unfiltered. answered goes on to the rows of the steps.
  const { folded, answered } = useFoldedApprovals(t);
  const entrance = useEntrance(t.startedAt);

  /** Undefined until somebody wants it. */
  const [menuOpen, setMenuOpen] = useState<boolean>();
  // The menu is mounted at the first opening. Closing sets false and not undefined, so it stays
  // mounted with open={false}.
  const openMenu = () => setMenuOpen(true);
  // Only the long press gives a haptic tap; the footer's button calls openMenu directly.
  const holdForMenu = () => {
    tap();
    openMenu();
  };
  // Stopped and failed answers get neither footer nor menu, nor does a finished one without text.
  // A hold works as soon as this is true, even while the last words are still being revealed.
  const canAct = status === 'done' && text !== '';
  return (
    <Animated.View entering={entrance}>
      <Speaker name="Ruvo" />
      <HoldArea delay={450} onHold={canAct ? holdForMenu : undefined} style={styles.turn}>
        <View style={styles.head}>
          <View style={styles.first}>
            <View style={styles.status}>
              <TurnStatus t={t} stepRuns={live && ownSteps.some((step) => step.status === 'running')} />
            </View>
            {props.corner}
          </View>
          <PlanCard items={plan} live={live} />
          {thinking ? <ThinkingPanel id={id} text={thinking} live={live && t.thinkingLive === true} /> : null}
        </View>
        <TurnParts
          t={t}
          revealed={revealed}
          words={props.words}
          steps={shownSteps}
          payments={payments}
          answered={answered}
          onOpenBrowser={onOpenBrowser}
        />
        <turnSlots.HelperTeams turn={t} />
        {approvals.map((approval, index) =>
          folded.has(index) ? null : (
            <ApprovalCard
              key={questionKey(approval)}
              a={approval}
              onAnswer={onAnswer && ((choice) => onAnswer(t, approval, choice))}
            />
          ),
        )}
        {status === 'error' ? <ErrorBox {...props} isNews={beganLive} /> : null}
        {live ? null : <ChangesCard turnId={id} />}
        {canAct && isWhole ? (
          <Animated.View entering={beganLive ? fade(DURATION.base) : undefined}>
            <Footer text={text} onRetry={onRetry} onMore={openMenu} />
          </Animated.View>
        ) : null}
      </HoldArea>
      {canAct && menuOpen !== undefined ? (
        <AnswerMenu t={t} open={menuOpen} onClose={() => setMenuOpen(false)} onRetry={onRetry} />
      ) : null}
    </Animated.View>
  );
}

/**
 * The status takes all the free width of the first line, which pushes the corner to its end.
 */
const styles = StyleSheet.create({
  turn: { gap: space(3) },
  head: { gap: space(2) },
  first: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
  status: { flex: 1 },
});
