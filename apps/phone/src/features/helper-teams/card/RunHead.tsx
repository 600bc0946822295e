/*
 * Draws the head of a run's card: an icon, the title, and a line of facts that ends with the
 * elapsed time. RunHead builds the title and facts once and uses them both on screen and in the
 * label for screen readers. Whether expanded is given decides if the head is a plain view or a
 * button that calls onTurn. The clock lives in FactsAndTime, so that its ticks redraw that line
 * and not the whole head.
 */
import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus, runElapsed } from '@ruvo/client/helper-teams/run-views';
import { isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';
import type { TeamChoice } from '@ruvo/client/helper-teams/team-choice';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { IconTile } from '#/design/icons/IconTile';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { useHeir } from '#/design/motion/useHeir';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { STATUS_WORDS } from '#/features/helper-teams/status-words';
import { useServerNow } from '#/features/shared/useServerNow';
import { durationText } from '#/i18n/duration-text';
import { inOnePiece } from '#/i18n/in-one-piece';
import { lt } from '#/i18n/live-texts';
import { tr, trf, trn } from '#/i18n/lookup';

interface RunHeadProps {
  run: SwarmRun;
  /** How many there are. */
  helpers: number;
  /** Whether they are shown; undefined while that can't be chosen. */
  expanded?: boolean;
  /**
   * Reached only while expanded is defined, since the plain head has no Press. The parent has to
   * flip expanded itself, as no state is kept here.
   */
  onTurn: () => void;
}

export function RunHead({ run, helpers, expanded, onTurn }: RunHeadProps) {
  const title = run.title ? verbatim(run.title) : 'Working with helpers';
  // The parts are status, number of helpers and, if one was made, the team choice. Each goes
  // through inOnePiece before the join, so it is handled apart from the dots between them.
  const facts = [
    tr(STATUS_WORDS[effectiveRunStatus(run)]),
    trn(helpers, 'one:{n} helper|other:{n} helpers'),
    ...(run.choice ? [choiceText(run.choice)] : []),
  ]
    .map(inOnePiece)
    .join(' · ');
  // What a helper was allowed leaves no trace of its own.
  const heir = useHeir(run.approvals.length);
  // The time isn't spoken: it would change while it is read.
  const label = speak('Helpers working on this', title, verbatim(facts));
  // Shared by both forms of the head, so they can't drift apart.
  const content = (
    <>
      <IconTile icon="git-network-outline" />
      <View style={styles.texts}>
        <CardTitle>{title}</CardTitle>
        <FactsAndTime run={run} facts={facts} />
      </View>
    </>
  );
  // The label must sit on what takes the focus: on the group when there is no button, otherwise on
  // the Press, which also tells whether it is expanded.
  return (
    <View
      {...heir}
      role="group"
      aria-label={tr('Helpers working on this')}
      {...(expanded === undefined && spokenAs(label))}
    >
      {expanded === undefined ? (
        <View style={styles.head}>{content}</View>
      ) : (
        <Press
          scale={0.99}
          expanded={expanded}
          accessibilityLabel={label}
          accessibilityHint={verbatim(lt(expanded ? 'showLess' : 'showMore'))}
          onPress={onTurn}
          style={styles.head}
        >
          {content}
          <View style={styles.chevron}>
            <TurningChevron open={expanded} size={12} />
          </View>
        </Press>
      )}
    </View>
  );
}

/**
 * Without a cap the number used stands in for it: used 2 with no cap reads "2 of 2 helpers", while
 * a cap of 5 gives "2 of 5 helpers".
 */
function choiceText({ mode, used, cap }: TeamChoice) {
  return mode === 'full'
    ? tr('Full team')
    : trf('Smart team · {used} of {cap} helpers', { used, cap: cap ?? used });
}

/** The only text of the card that its clock draws again. */
function FactsAndTime({ run, facts }: { run: SwarmRun; facts: string }) {
  // Taken from the same effective status as the word in the facts, so the clock and the word agree
  // on whether the run still goes.
  const isActive = isSwarmRunActive(effectiveRunStatus(run));
  const elapsed = runElapsed(run, useServerNow(1000, isActive));
  return (
    <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.facts}>
      {verbatim(`${facts} · ${durationText(elapsed)}`)}
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    head: { flexDirection: 'row', gap: space(3), borderRadius: radius.sm },
    chevron: { justifyContent: 'center' },
    texts: { flex: 1, gap: space(0.5) },
    facts: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
