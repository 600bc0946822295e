/*
 * Shows the hits of a memory search, a skeleton while there are none yet, or a word on why there
 * are none. `useMemorySearch` supplies the hits, the flag, the error and the retry, and only the
 * number of rows on show is kept here. Hits come first: as long as there are some, neither the
 * skeleton nor the error appears.
 */
import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { MemoryHit } from '@ruvo/protocol/memory/memory-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Row } from '#/design/surfaces/Row';
import { Live } from '#/design/text/Live';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import type { useMemorySearch } from './useMemorySearch';

interface SearchResultsProps {
  found: NonNullable<ReturnType<typeof useMemorySearch>>;
  onOpen: (hit: MemoryHit) => void;
}

/** A short word may be in hundreds of facts. */
const MOST_SHOWN = 50;

export function SearchResults({ found: { hits, searching, error, again }, onOpen }: SearchResultsProps) {
  // Grows by 50 with each press. Of 120 hits the list shows 50, then 100, then all, and the button
  // goes once `most` is 150. A new query starts at 50 again because MemorySection remounts this
  // component by its key.
  const [most, setMost] = useState(MOST_SHOWN);
  // The index is part of each row's key because the same text may be found twice under one path.
  return (
    <>
      {hits.length > 0 ? (
        <Card style={styles.found}>
          {hits.slice(0, most).map((hit, index) => (
            <Row
              key={`${hit.path}/${hit.text}/${index}`}
              icon="document-text-outline"
              title={verbatim(factForYou(hit.text))}
              subtitle={verbatim(hit.path)}
              pill={hit.archived ? <Pill label="Archived" /> : undefined}
              onPress={() => onOpen(hit)}
            />
          ))}
          {hits.length > most ? (
            <Button
              kind="ghost"
              size="sm"
              title="Show more"
              onPress={() => setMost(most + MOST_SHOWN)}
              style={styles.more}
            />
          ) : null}
        </Card>
      ) : null}
      {searching && hits.length === 0 ? (
        <View style={styles.found}>
          <SkeletonRows n={2} />
        </View>
      ) : null}
      <Live>{!searching && hits.length === 0 ? <Nothing error={error} again={again} /> : null}</Live>
    </>
  );
}

/**
 * Keeps a failure apart from an empty result: an error text brings a retry through `again`, while
 * no error means advice to try another word.
 */
const Nothing = ({ error, again }: { error: string | null; again: () => void }) =>
  error ? (
    <NotLoaded icon="cloud-offline-outline" title={error} onRetry={again} />
  ) : (
    <Empty icon="search-outline" title="Nothing found" body="Try a different word." />
  );

const styles = StyleSheet.create({
  found: { marginTop: space(3) },
  more: { alignSelf: 'center', marginVertical: space(2) },
});
