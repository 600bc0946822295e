import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { type AutoAction, alwaysAsks } from '@ruvo/protocol/approvals/auto-actions';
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
import { AnswerNote } from './AnswerNote';
import { ApprovalAnswers } from './ApprovalAnswers';
import { ApprovalCountdown } from './ApprovalCountdown';
import { ApprovalRiskBanner } from './ApprovalRiskBanner';
import { askedId } from './answer-asked';
import { useAnswer } from './answers';
import { commandOf, descriptionOf, titleOf } from './approval-words';
import { CommandBox } from './CommandBox';
import { costLines } from './cost-lines';
import { LongText } from './LongText';
import { useAnnounced } from './useAnnounced';

interface ApprovalQuestionProps {
  approval: TurnApproval;
  sessionId?: string | null;
  onAnswer: (choice: ApprovalChoice) => void;
}

export function ApprovalQuestion({ approval, sessionId, onAnswer }: ApprovalQuestionProps) {
  const { autoKey } = approval;
  const description = descriptionOf(approval);
  const command = commandOf(approval);
  const cost = approval.cost && costLines(approval.cost);
  const id = askedId(approval);
  const { sent, isUnsure } = useAnswer(id);
  useAnnounced(approval);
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
            {cost ? <Text style={type.small}>{verbatim(cost.text)}</Text> : null}
          </View>
        </View>
        {cost?.warning ? (
          <ApprovalRiskBanner tone="warning" title="Over budget" body={verbatim(cost.warning)} />
        ) : null}
        {command ? <CommandBox command={command} /> : null}
        <ApprovalCountdown approval={approval} sessionId={sessionId} />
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
