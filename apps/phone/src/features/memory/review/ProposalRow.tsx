/*
 * Shows one suggested change as a checkbox row: a label, the facts it touches, the new wording if
 * there is one, and the reason. `keeping` words a conflict by comparing dates, `reasonOf` picks
 * the explanation, and `staysOf` tells each `FactLine` whether its fact is kept, dropped or
 * neither. The row holds no state of its own: ticks and swaps go to the owner and come back as
 * props. The order of `facts` matters in a conflict, where the first one is kept.
 */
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
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { dateWords } from '#/features/memory/date-words';
import { layoutIsRtl } from '#/platform/locale';

/**
 * 'resolve' is left out because its label depends on the dates. For any other kind that is added,
 * the type demands a label here.
 */
const LABELS: Record<Exclude<ProposalKind, 'resolve'>, string> = {
  merge: 'Combine',
  update: 'Fix',
  remove: 'Remove',
};

/** Of facts that disagree the first one stays, which may be the older one. */
const KEEPING = {
  newer: { label: 'Keep newer', reason: 'These two disagree. The newer one is kept.' },
  older: { label: 'Keep older', reason: 'These two disagree. The older one is kept.' },
  first: { label: 'Keep one', reason: 'These two disagree. The first one is kept.' },
};

/**
 * Measures how much later each other fact is than the kept one. Kept on 2024-05-01 against
 * 2024-03-01 gives a negative number, so the kept one is newer, and the reverse gives older. Equal
 * dates give 0 and a missing date gives NaN. Both fail the two tests and end in the neutral
 * wording, as do several facts that lie on both sides of the kept one.
 */
function keeping([kept, ...others]: ReviewProposal['facts']) {
  const days = others.map(({ date }) => Date.parse(date ?? '') - Date.parse(kept?.date ?? ''));
  if (days.every((later) => later < 0)) return KEEPING.newer;
  return days.every((later) => later > 0) ? KEEPING.older : KEEPING.first;
}

function reasonOf({ reason = '', facts }: ReviewProposal): Words {
  // 'conflict' and 'duplicate' are codes that get their wording here. Any other reason is shown as
  // it came.
  if (reason === 'conflict') return keeping(facts).reason;
  return reason === 'duplicate' ? 'Said twice.' : verbatim(reason);
}

interface ProposalRowProps {
  proposal: ReviewProposal;
  selected: boolean;
  onToggle: () => void;
  /** Its facts change places now. */
  swapping: boolean;
  /**
   * Bars only the swap button. The checkbox can still be pressed.
   */
  disabled: boolean;
  onSwap: () => void;
}

/** A change that the review suggests. */
export function ProposalRow({ proposal, selected, onToggle, swapping, disabled, onSwap }: ProposalRowProps) {
  const { kind, facts, text } = proposal;
  const label = kind === 'resolve' ? keeping(facts).label : LABELS[kind];
  const why = reasonOf(proposal);
  // Only combining and fixing lead to a new wording. For the other kinds a `text` is ignored, and
  // without one the arrow line is left out.
  const result = (kind === 'merge' || kind === 'update') && text ? verbatim(factForYou(text)) : null;
  // The swap button stands beside `Press` and not inside it, so a swap doesn't also change the
  // tick.
  return (
    <View style={styles.proposal}>
      <Press
        role="checkbox"
        checked={selected}
        haptic={false}
        scale={0.99}
        accessibilityLabel={speak(
          label,
          why,
          ...facts.map((fact) => verbatim(factForYou(fact.text))),
          result ? 'Becomes:' : undefined,
          result ?? undefined,
        )}
        onPress={() => {
          // Sent by hand because the haptic of `Press` is switched off above.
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
          <Pill label={label} tone={kind === 'remove' ? 'warn' : 'accent'} />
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
  // Has to come before the next line, which would give false and strike the fact out.
  if (kind === 'update') return undefined;
  // In a conflict the fact at index 0 stays and the others go. Merging and removing give false for
  // each fact, as combined facts give way to the new wording.
  return kind === 'resolve' && index === 0;
}

interface FactLineProps {
  text: string;
  date?: string;
  stays: boolean | undefined;
}

/**
 * `stays` has three states: true draws a tick, false a cross and a line through the text,
 * undefined neither. The comparisons are strict because undefined is falsy too, and `!stays` would
 * strike out a fact that is only reworded.
 */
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
