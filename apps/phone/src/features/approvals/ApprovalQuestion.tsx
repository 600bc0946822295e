/*
 * Lays out an open question from top to bottom: what is asked, what it costs, the command, the
 * time left, the answers and a note. The approval supplies the words, while `useAnswer` tells how
 * far an answer given here has got, looked up by the same id that the note receives. The session
 * id found here goes to both the announcement and the countdown, so the two speak of the same
 * chat.
 */
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { type AutoAction, alwaysAsks } from '@ruvo/protocol/approvals/auto-actions';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconTile } from '#/design/icons/IconTile';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn } from '#/design/motion/entrances';
import { Card } from '#/design/surfaces/Card';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { AnswerNote } from './AnswerNote';
import { ApprovalAnswers } from './ApprovalAnswers';
import { ApprovalCountdown } from './ApprovalCountdown';
import { ApprovalRiskBanner } from './ApprovalRiskBanner';
import { askedId } from './answer-asked';
import { useAnswer } from './answers';
import { commandOf, descriptionOf, titleOf } from './approval-words';
import { CommandBox } from './CommandBox';
import { costText } from './cost-text';
import { LongText } from './LongText';
import { useAnnounced } from './useAnnounced';

interface ApprovalQuestionProps {
  approval: TurnApproval;
  /** Left out within a chat's thread. */
  sessionId?: string | null;
  onAnswer: (choice: ApprovalChoice) => void;
}

export function ApprovalQuestion({ approval, sessionId, onAnswer }: ApprovalQuestionProps) {
  const chat = use(ChatSessionContext);
  // A session handed in by the caller wins over the surrounding chat's. A card in a thread passes
  // none and takes it from the context, which may itself be missing, hence the optional chaining.
  const askedIn = sessionId ?? chat?.sessionId ?? '';
  // `autoKey` adds its line only for an action that `alwaysAsks` doesn't name, since for one that
  // asks every time the words "yet" would promise too much.
  const { autoKey, cost, overLimit } = approval;
  const description = descriptionOf(approval);
  const command = commandOf(approval);
  const id = askedId(approval);
  // Once sent, the answers get a copy of the approval whose state is 'sending'; the approval
  // itself isn't changed, and the title and countdown go on reading it. While the outcome is
  // unsure the answers are taken away altogether, and only the note below remains.
  const { sent, isUnsure } = useAnswer(id);
  useAnnounced(approval, askedIn);
  return (
    <Animated.View entering={cardIn()} style={CARD_WIDTH}>
      <Card raised style={styles.card}>
        <View style={styles.head}>
          <IconTile glyph="shield" />
          <View style={styles.texts}>
            <Text role="heading" aria-level={3} maxFontSizeMultiplier={ROW_MAX_SCALE} style={type.heading}>
              {titleOf(approval)}
            </Text>
            {description ? (
              <LongText lines={3} style={type.small}>
                {description}
              </LongText>
            ) : null}
            {autoKey && !alwaysAsks(autoKey as AutoAction) ? (
              <Text style={type.small}>Not allowed in Auto yet</Text>
            ) : null}
            {cost ? <Text style={type.small}>{verbatim(costText(cost))}</Text> : null}
          </View>
        </View>
        {overLimit ? (
          <ApprovalRiskBanner
            tone="warning"
            title="Over budget"
            body="This goes past the chat's spend limit"
          />
        ) : null}
        {command ? <CommandBox command={command} /> : null}
        <ApprovalCountdown approval={approval} sessionId={askedIn} />
        {isUnsure ? null : (
          <ApprovalAnswers
            approval={sent ? { ...approval, state: 'sending' } : approval}
            onAnswer={onAnswer}
          />
        )}
        <AnswerNote id={id} />
      </Card>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  head: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: space(1) },
});
