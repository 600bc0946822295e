/*
 * Sums up a list of automations from a tool result: the title gives the count, up to five rows
 * give name and schedule, and a button leads to the full list. The rows come from the result alone
 * and aren't looked up in the store.
 */
import { type JsonRecord, textOf as textIn } from '@ruvo/protocol/values/json-record';
import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { joined } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';
import { CardActions } from './CardActions';
import { countWith, recordsIn } from './time-result';

/**
 * Limits the rows, not the count: eight records give five rows under a title that still counts all
 * eight.
 */
const SHOWN = 5;

/** The automations that the assistant has found. */
export function AutomationsCard({ result }: { result: JsonRecord }) {
  const automations = recordsIn(result.automations);
  // Takes result.more into account as well, so the title can name more automations than the result
  // holds.
  const count = countWith(automations, result.more);
  return (
    <ResultCard icon="time-outline" title={verbatim(trn(count, 'one:{n} automation|other:{n} automations'))}>
      {automations.length > 0 ? (
        <View style={styles.list}>
          {automations.slice(0, SHOWN).map(({ name, when }, index) => (
            <Text key={index} style={type.ui}>
              {verbatim(joined(textIn(name), textIn(when)))}
            </Text>
          ))}
        </View>
      ) : null}
      <CardActions>
        <Button
          kind="secondary"
          size="sm"
          title="Open automations"
          onPress={() => router.navigate('/automations' as Href)}
        />
      </CardActions>
    </ResultCard>
  );
}

const styles = StyleSheet.create({ list: { gap: space(2) } });
