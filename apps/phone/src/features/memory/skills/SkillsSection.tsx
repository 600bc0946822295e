/*
 * Lists the top of the skill tree, with a switch that narrows it to what was learned with the
 * user. The tree is loaded once through `useRecord`, and switching filters it on the device
 * without asking again. A tap opens the skill or group with the state of the switch in its route,
 * so that the page behind it filters in the same way.
 */
import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { LoadState } from '#/features/memory/LoadState';
import { skillRoute } from '#/features/memory/paths';
import { useRecord } from '#/features/shared/useRecord';
import { trn } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { learnedOnly } from './learned-only';
import { skillRow } from './SkillRow';

/** How the assistant knows to do things. */
export function SkillsSection({ tabs }: { tabs: ReactNode }) {
  const { data, error, slow, reload } = useRecord(() => ostrel.skillsTree());
  const [learned, setLearned] = useState(false);
  // The empty list only stands in while nothing is loaded. The card is drawn once there is data,
  // so the empty notice can't appear during loading.
  const tree = data?.tree ?? [];
  const shown = learned ? learnedOnly(tree) : tree;
  return (
    <TitledPage
      title="What Ruvo knows"
      lead="Skills are how Ruvo knows how to do things. The ones it learned with you can be edited."
      onRefresh={reload}
    >
      {tabs}
      <LoadState loaded={data !== null} error={error} slow={slow} onRetry={() => void reload()} />
      {data ? (
        <>
          <Card style={styles.learned}>
            <SwitchRow
              icon="sparkles-outline"
              title="Learned with you"
              subtitle={learnedCount(data.learned)}
              value={learned}
              onValueChange={setLearned}
            />
          </Card>
          <SectionTitle>Skills</SectionTitle>
          <Card>
            {shown.map((node) => skillRow(node, () => router.navigate(skillRoute(node.path, learned))))}
            {shown.length === 0 ? <NoSkills learned={learned} /> : null}
          </Card>
        </>
      ) : null}
    </TitledPage>
  );
}

/**
 * Takes the server's own count, which doesn't depend on the switch. 1 gives "1 skill learned with
 * you", 3 gives "3 skills learned with you", and 0 has a sentence of its own.
 */
const learnedCount = (count: number) =>
  count === 0
    ? 'No skills learned with you yet'
    : verbatim(trn(count, 'one:{n} skill learned with you|other:{n} skills learned with you'));

/**
 * With the switch on, an empty list is normal for a new user and gets an explanation; with it off,
 * there are no skills to list.
 */
const NoSkills = ({ learned }: { learned: boolean }) =>
  learned ? (
    <Empty
      icon="sparkles-outline"
      title="Nothing learned yet"
      body="When Ruvo works out how to do something for you, it shows up here."
    />
  ) : (
    <Empty icon="sparkles-outline" title="No skills found" />
  );

const styles = StyleSheet.create({
  learned: { marginTop: space(5) },
});
