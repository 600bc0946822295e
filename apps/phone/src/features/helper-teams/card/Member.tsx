/*
 * Draws one helper as a row: a coloured dot, its title, what it does or has brought back, where it
 * works, its model, its cost and, if allowed, a button to stop it. The words and the tone follow
 * from the member's status, but a pending question overrides them. The same values are also put
 * together as one spoken description of the row. Rendering is memoised so that the stream of live
 * text doesn't redraw it.
 */
import { helperTitle } from '@ruvo/client/helper-teams/helper-title';
import { memberReport } from '@ruvo/client/helper-teams/member-report';
import type { SwarmMember } from '@ruvo/client/helper-teams/records';
import { currentStep, stepLabel, usd } from '@ruvo/client/helper-teams/run-views';
import { isMemberActive } from '@ruvo/client/helper-teams/statuses';
import { isModelTier } from '@ruvo/protocol/chats/model-tiers';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallow } from 'zustand/vanilla/shallow';
import { IconButton } from '#/design/buttons/IconButton';
import { Dot } from '#/design/status/Dot';
import { Pill } from '#/design/status/Pill';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim, type Words } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useStill } from '#/features/approvals/useStill';
import { stopMember } from '#/features/helper-teams/state/actions';
import { STATUS_WORDS } from '#/features/helper-teams/status-words';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { deedText } from '#/i18n/deed-text';
import { tr, trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { tierName } from '#/i18n/tier-name';
import { CLOUD, PlacePill } from './PlacePill';
import { useStopping } from './useStopping';

interface MemberProps {
  member: SwarmMember;
  /** 1 for a helper that another one began. */
  indent: 0 | 1;
  /** It has asked its user something, and waits. */
  asking: boolean;
  /**
   * The row doesn't check this against the status itself. RunCard sets it only while both the run
   * and this helper are active.
   */
  canStop: boolean;
}

/** One helper: what it is there for, and what it does. */
export const Member = memo(MemberRow, ({ member: before, ...propsBefore }, { member, ...props }) => {
  // What it writes has no place here, and changes many times a second.
  const shown = { ...member, liveText: before.liveText, livePos: before.livePos };
  // The new member is compared with the old live text and position put into it, so a change in
  // those two alone counts as equal. Anything the row starts to draw from them would therefore go
  // stale. The comparison goes one level deep: a nested value changed in place goes unnoticed, so
  // it has to be replaced by a new one.
  return shallow(before, shown) && shallow(propsBefore, props);
});

function MemberRow({ member, indent, asking, canStop }: MemberProps) {
  const { id, goal, status, node, tier, costUsd } = member;
  // A goal that yields no title falls back to the id, which then also names the stop button.
  const title = verbatim(helperTitle(goal) || id);
  // A question wins here, in the line below and in toneOf; the three have to agree, or the dot
  // would contradict the text.
  const state = asking ? 'Waiting' : STATUS_WORDS[status];
  // Without a report or a current step, deedOf returns the same status word that state holds. The
  // spoken description then leaves it out, so that the status isn't said twice.
  const doing = asking ? 'Waiting for your answer' : deedOf(member);
  // The row draws a cost only above zero, so a helper that has spent nothing shows none.
  const cost = verbatim(costUsd > 0 ? usd(costUsd) : '');
  // The pill shows just the tier's name, and this sentence is what is spoken for it. A tier that
  // isModelTier doesn't accept gets neither.
  const model = verbatim(
    isModelTier(tier) ? trf('This helper uses the {tier} model', { tier: tr(tierName(tier)) }) : '',
  );
  // The same fallback as in PlacePill, so that the place spoken is the place shown.
  const place = node ? verbatim(node) : CLOUD;
  const mostLines = useMostLines(1);
  return (
    <View style={[styles.row, asking && styles.asking, indent === 1 && styles.indented]}>
      <FirstLine height={type.ui.lineHeight}>
        <View role="img" aria-label={tr(state)}>
          <Dot tone={toneOf(member, asking)} />
        </View>
      </FirstLine>
      <View
        {...spokenAs(speak(title, state, doing !== state && doing, place, model, cost))}
        style={styles.texts}
      >
        <Text numberOfLines={mostLines} maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.title}>
          {title}
        </Text>
        <Text
          numberOfLines={mostLines}
          maxFontSizeMultiplier={ROW_MAX_SCALE}
          style={[type.small, asking && styles.waits]}
        >
          {doing}
        </Text>
        <View style={styles.facts}>
          <View style={[styles.fact, asking && styles.ownGround]}>
            <PlacePill node={node} />
          </View>
          {isModelTier(tier) ? (
            <View role="img" aria-label={model.verbatim} style={[styles.fact, asking && styles.ownGround]}>
              <Pill label={tierName(tier)} />
            </View>
          ) : null}
          {costUsd > 0 ? (
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.cost}>
              {cost}
            </Text>
          ) : null}
        </View>
      </View>
      {canStop ? <StopHelper member={member} title={title} /> : null}
    </View>
  );
}

/**
 * The question is tested first, since a helper that waits for an answer still has a status of its
 * own. What is neither done, failed nor active ends up as off.
 */
function toneOf({ status }: SwarmMember, asking: boolean) {
  if (asking) return 'warn';
  if (status === 'done') return 'on';
  if (status === 'failed') return 'bad';
  return isMemberActive(status) ? 'accent' : 'off';
}

/** What it does, or has brought back. */
function deedOf(member: SwarmMember): Words {
  // The last resort in both branches below: at rest without a report, or active without a step.
  const word = STATUS_WORDS[member.status];
  if (!isMemberActive(member.status)) {
    const report = memberReport(member);
    return report ? verbatim(report) : word;
  }
  // From here on the helper is active, so its step is put into words in the running form.
  const step = currentStep(member);
  if (!step) return word;
  const { label, target } = stepLabel(step, 'running', say);
  return verbatim(deedText(label, target));
}

/**
 * A component of its own, so that the hooks for stopping exist only in rows that have the button.
 */
function StopHelper({ member, title }: { member: SwarmMember; title: Words }) {
  const [isStopping, stop] = useStopping(() => stopMember(member));
  // A wrong stop can't be undone, and a helper that comes moves all others.
  const { place, ifStill } = useStill();
  // Both halves of useStill are needed: place goes on the view around the button, and ifStill
  // decides whether a press goes through to stop.
  return (
    <View {...place} style={styles.stop}>
      <IconButton
        icon="stop"
        size={height.sm}
        iconSize={12}
        label={verbatim(trf('Stop {name}', { name: textOf(title) }))}
        disabled={isStopping}
        onPress={() => ifStill(() => void stop())}
      />
    </View>
  );
}

/**
 * The row's negative side margin equals its side padding, so the ground of an asking row reaches
 * past the text while the text stays in line with the rest of the card. An indented row replaces
 * only the margin at its start. The stop button's margin is half the difference of two heights: a
 * line of 20 and a button of 32 would give -6, which pulls it up.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      gap: space(2),
      marginHorizontal: -space(2),
      paddingVertical: space(1.5),
      paddingHorizontal: space(2),
      borderRadius: radius.md,
    },
    asking: { backgroundColor: colors.warnSoft },
    indented: { marginStart: space(5) },
    texts: { flex: 1 },
    title: { ...type.ui, fontWeight: weight.medium },
    waits: { color: colors.warnText, fontWeight: weight.medium },
    facts: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: space(1.5),
      marginTop: space(0.5),
    },
    fact: { maxWidth: '100%' },
    // Pills are made for the card's own colour.
    ownGround: { borderRadius: radius.full, backgroundColor: colors.surface },
    // In the middle of the title's line.
    stop: { marginTop: (type.ui.lineHeight - height.sm) / 2 },
    cost: { ...type.caption, fontVariant: ['tabular-nums'] },
  }),
);
