import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus, runElapsed } from '@ruvo/client/helper-teams/run-views';
import { isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';
import type { TeamChoice } from '@ruvo/client/helper-teams/team-choice';
import { formatDuration } from '@ruvo/client/transcript/previews';
import { StyleSheet, View } from 'react-native';
import { IconTile } from '#/design/icons/IconTile';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { STATUS_WORDS } from '#/features/helper-teams/status-words';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';

interface RunHeadProps {
  run: SwarmRun;
  /** How many there are. */
  helpers: number;
}

export function RunHead({ run, helpers }: RunHeadProps) {
  const title = run.title ? verbatim(run.title) : 'Working with helpers';
  const facts = [
    tr(STATUS_WORDS[effectiveRunStatus(run)]),
    // A team that waits for its user's choice has none yet.
    ...(helpers > 0 ? [`${helpers} ${tr(helpers === 1 ? 'helper' : 'helpers')}`] : []),
    ...(run.choice ? [choiceText(run.choice)] : []),
  ]
    .map(inOnePiece)
    .join(' · ');
  return (
    <View
      role="group"
      aria-label={tr('Helpers working on this')}
      // The time isn't spoken: it would change while it is read.
      {...spokenAs(speak('Helpers working on this', title, verbatim(facts)))}
      style={styles.head}
    >
      <IconTile icon="git-network-outline" />
      <View style={styles.texts}>
        <CardTitle>{title}</CardTitle>
        <FactsAndTime run={run} facts={facts} />
      </View>
    </View>
  );
}

function choiceText({ mode, used, cap }: TeamChoice) {
  return mode === 'full'
    ? tr('Full team')
    : trf('Smart team · {used} of {cap} helpers', { used, cap: cap ?? used });
}

/** The only text of the card that its clock draws again. */
function FactsAndTime({ run, facts }: { run: SwarmRun; facts: string }) {
  const isActive = isSwarmRunActive(effectiveRunStatus(run));
  const seconds = useEachSecond(isActive, (now) => Math.floor(runElapsed(run, now) / 1000));
  return (
    <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.facts}>
      {verbatim(`${facts} · ${formatDuration(seconds * 1000)}`)}
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    head: { flexDirection: 'row', gap: space(3) },
    texts: { flex: 1, gap: space(0.5) },
    facts: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
