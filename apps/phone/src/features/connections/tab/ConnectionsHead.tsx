/*
 * Draws what stands above the cards: title, search field, filter chips and a bar for a failed
 * load. It holds no state: the query and filter come in as props, and each change goes straight
 * back through a callback. Only the retry acts by itself, by loading the connections again.
 */
import type { Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { SearchField } from '#/design/fields/SearchField';
import { PageTitle } from '#/design/headers/PageTitle';
import { FailureBar } from '#/design/status/FailureBar';
import { space } from '#/design/theme';
import { refreshConnections } from '#/state/lifecycle/account-loads';

interface ConnectionsHeadProps {
  ref?: Ref<View>;
  query: string;
  onQuery: (text: string) => void;
  /**
   * At zero both chips are hidden, so whoever holds connectedOnly must switch it off then.
   */
  connectedCount: number;
  connectedOnly: boolean;
  onConnectedOnly: (only: boolean) => void;
  /** Why the list couldn't be loaded when it was last tried. */
  failure: string | undefined;
}

/**
 * The ref goes to the outermost view because useFocusLink measures a card's place from its top
 * edge, which is where the scrolled content begins.
 */
export const ConnectionsHead = (props: ConnectionsHeadProps) => (
  <View ref={props.ref} style={styles.head}>
    <PageTitle title="Connections" lead="Connect once. Ruvo never asks again while it works." />
    <SearchField value={props.query} onChangeText={props.onQuery} placeholder="Search apps and services" />
    {props.connectedCount > 0 ? (
      <FilterRow style={styles.filters}>
        <FilterChip
          label="All"
          selected={!props.connectedOnly}
          onPress={() => props.onConnectedOnly(false)}
        />
        <FilterChip
          label="Connected"
          count={props.connectedCount}
          selected={props.connectedOnly}
          onPress={() => props.onConnectedOnly(true)}
        />
      </FilterRow>
    ) : null}
    <FailureBar failure={props.failure} onRetry={() => void refreshConnections()} />
  </View>
);

const styles = StyleSheet.create({
  head: { gap: space(3), marginBottom: space(2) },
  // The row brings the page's own margin.
  filters: { marginHorizontal: -space(4) },
});
