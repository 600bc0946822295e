import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { ProposalKind, ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { dateWords } from '#/features/memory/date-words';
import { layoutIsRtl } from '#/platform/locale';

const LABELS: Record<ProposalKind, string> = {
  merge: 'Combine',
  resolve: 'Keep newer',
  update: 'Fix',
  remove: 'Remove',
};

const REASONS = new Map([
  ['duplicate', 'Said twice.'],
  ['conflict', 'These two disagree. The newer one is kept.'],
]);

interface ProposalRowProps {
  proposal: ReviewProposal;
  selected: boolean;
  onToggle: () => void;
  /** Its facts change places now. */
  swapping: boolean;
  disabled: boolean;
  onSwap: () => void;
}

/** A change that the review suggests. */
export function ProposalRow({ proposal, selected, onToggle, swapping, disabled, onSwap }: ProposalRowProps) {
  const { kind, facts, text, reason = '' } = proposal;
  const known = REASONS.get(reason);
  const why = known ?? verbatim(reason);
  const result = (kind === 'merge' || kind === 'update') && text ? verbatim(factForYou(text)) : null;
  return (
    <View style={styles.proposal}>
      <Press
        role="checkbox"
        checked={selected}
        haptic={false}
        scale={0.99}
        accessibilityLabel={speak(
          LABELS[kind],
          why,
          ...facts.map((fact) => verbatim(factForYou(fact.text))),
          result ? 'Becomes:' : undefined,
          result ?? undefined,
        )}
        onPress={() => {
          void haptic.send();
          onToggle();
        }}
        style={styles.choice}
      >
        <Icon
          name={selected ? 'checkmark-circle' : 'ellipse-outline'}
          size={22}
          color={selected ? colors.accent : colors.textDim}
        />
        <View style={styles.texts}>
          <Pill label={LABELS[kind]} tone={kind === 'remove' ? 'warn' : 'accent'} />
          {facts.map((fact, index) => (
            <FactLine key={`${index}/${fact.text}`} {...fact} stays={staysOf(kind, index)} />
          ))}
          {result ? (
            <View style={styles.line}>
              <Text style={type.body}>{verbatim(layoutIsRtl() ? '←' : '→')}</Text>
              <Text style={[type.body, styles.result]}>{result}</Text>
            </View>
          ) : null}
          <Text style={type.small}>{why}</Text>
        </View>
      </Press>
      {kind === 'resolve' ? (
        <Button
          kind="ghost"
          size="sm"
          title="Keep the other one instead"
          busy={swapping}
          disabled={disabled}
          onPress={onSwap}
          style={styles.swap}
        />
      ) : null}
    </View>
  );
}

/** Undefined where a fact is only reworded. */
function staysOf(kind: ProposalKind, index: number): boolean | undefined {
  if (kind === 'update') return undefined;
  return kind === 'resolve' && index === 0;
}

interface FactLineProps {
  text: string;
  date?: string;
  stays: boolean | undefined;
}

const FactLine = ({ text, date, stays }: FactLineProps) => (
  <View style={styles.line}>
    {stays === undefined ? null : (
      <BesideLine>
        <Icon
          name={stays ? 'checkmark' : 'close'}
          size={14}
          color={stays ? colors.successText : colors.textDim}
        />
      </BesideLine>
    )}
    <Text style={[type.body, styles.fact]}>
      <Text style={stays === false && styles.goes}>{verbatim(factForYou(text))}</Text>
      {date ? <Text style={type.caption}>{verbatim(`  ${dateWords(date, 'date')}`)}</Text> : null}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    proposal: { paddingVertical: space(3) },
    choice: { flexDirection: 'row', gap: space(3) },
    texts: { flex: 1, gap: space(1.5) },
    line: { flexDirection: 'row', gap: space(1.5) },
    fact: { flex: 1 },
    goes: { textDecorationLine: 'line-through', color: colors.textDim },
    result: { flex: 1, fontWeight: weight.medium },
    swap: { alignSelf: 'flex-start', marginStart: space(6), marginTop: space(1) },
  }),
);
