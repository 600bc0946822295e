/*
 * Lays out one loaded school as two sections, number tiles and policy rows, with a closing note
 * about where settings are changed. It keeps no state and asks the service for nothing: countTiles
 * and policyRows turn the school into keyed entries whose values are finished text, and the markup
 * places them in the order it gets them. A count that never came has therefore already become a
 * dash by the time it is drawn. Each tile is also given a single spoken phrase, value first and
 * label second, so the two texts belong together.
 */
import type { SchoolOverview } from '@ruvo/protocol/learning/class-answers';
import { StyleSheet, View } from 'react-native';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { countTiles, policyRows } from './school-words';

/** A school in numbers, and what it has decided for its classes. */
export const SchoolBody = ({ school }: { school: SchoolOverview }) => (
  <>
    <Section title="At a glance">
      <View style={styles.tiles}>
        {countTiles(school).map(({ key, label, value }) => (
          <Card key={key} style={styles.tile}>
            <View {...spokenAs(speak(verbatim(value), label))}>
              <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} numberOfLines={1} style={styles.value}>
                {verbatim(value)}
              </Text>
              <Text style={type.small}>{label}</Text>
            </View>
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
            pill={
              <View style={styles.setting}>
                {locked ? <Pill label="Locked" icon="lock-closed" /> : null}
                <Text style={styles.choice}>{verbatim(value)}</Text>
              </View>
            }
          />
        ))}
      </Card>
    </Section>
    <Text style={type.small}>
      Locked settings apply to every class in your school. Change policies from Ruvo AI on the web.
    </Text>
  </>
);

/**
 * A tile starts at 45% of the width and grows, so two share a line as long as the gap fits in the
 * remaining 10%. The six tiles then make three lines.
 */
const styles = themed(() =>
  StyleSheet.create({
    tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space(3) },
    tile: { flexGrow: 1, flexBasis: '45%' },
    setting: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    choice: { ...type.ui, color: colors.textDim },
    value: { ...type.title2, fontVariant: ['tabular-nums'] },
  }),
);
