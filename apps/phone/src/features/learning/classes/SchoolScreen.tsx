import type { SchoolOverview } from '@ruvo/protocol/learning/class-answers';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { Icon } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Page } from '#/design/work-kit/Page';
import { Section } from '#/design/work-kit/Section';
import { edu } from '#/features/learning/edu';
import { countTiles, policyRows, schoolErrorText } from './school-words';

/** What the administrators of a school see of it. They change it on the web. */
export function SchoolScreen() {
  const { school, error, loading, load } = useSchool();
  const title = school ? verbatim(school.org.name) : 'School';
  return (
    <Page title={title} fallback="/settings" onRefresh={load}>
      <PageTitle
        title={title}
        lead="Your school on Ruvo AI: people, classes and the policies that apply to them."
      />
      <Live>
        {error ? (
          <Card style={styles.error}>
            <Icon name="alert-circle-outline" size={20} color={colors.dangerText} />
            <View style={styles.texts}>
              <Text style={type.ui}>{error}</Text>
              {school ? null : (
                <Button
                  kind="secondary"
                  size="md"
                  title="Try again"
                  busy={loading}
                  onPress={() => void load()}
                />
              )}
            </View>
          </Card>
        ) : null}
      </Live>
      {!school && loading && !error ? <SkeletonRows /> : null}
      {school ? <Overview school={school} /> : null}
    </Page>
  );
}

function useSchool() {
  const [school, setSchool] = useState<SchoolOverview | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [loading, setLoading] = useState(true);
  const loads = useRef(0);

  async function load() {
    loads.current += 1;
    const own = loads.current;
    const isNewest = () => own === loads.current;
    setLoading(true);
    try {
      const loaded = await edu.school();
      if (!isNewest()) return;
      setSchool(loaded);
      setError(null);
    } catch (failure) {
      if (isNewest()) setError(schoolErrorText(failure));
    }
    if (isNewest()) setLoading(false);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when it opens
  useEffect(() => {
    void load();
    return () => {
      loads.current += 1;
    };
  }, []);
  return { school, error, loading, load };
}

const Overview = ({ school }: { school: SchoolOverview }) => (
  <>
    <Section title="At a glance">
      <View style={styles.tiles}>
        {countTiles(school).map(({ key, label, value }) => (
          <Card key={key} style={styles.tile}>
            <Text style={styles.value}>{verbatim(value)}</Text>
            <Text style={type.small}>{label}</Text>
          </Card>
        ))}
      </View>
    </Section>
    <Section title="Policies">
      <Card>
        {policyRows(school.policy).map(({ key, label, value, locked }) => (
          <Row
            key={key}
            title={label}
            lines={2}
            value={verbatim(value)}
            pill={locked ? <Pill label="Locked" icon="lock-closed" /> : null}
          />
        ))}
      </Card>
    </Section>
    <Text style={type.small}>
      Locked settings apply to every class in your school. Change policies from Ruvo AI on the web.
    </Text>
  </>
);

const styles = themed(() =>
  StyleSheet.create({
    error: { flexDirection: 'row', gap: space(3) },
    texts: { flex: 1, gap: space(3), alignItems: 'flex-start' },
    tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space(3) },
    tile: { flexGrow: 1, flexBasis: '45%', gap: space(1) },
    value: { ...type.title2, fontVariant: ['tabular-nums'] },
  }),
);
