/*
 * Searches the documents open to the reader, in all spaces or in one. Both the keyboard and the
 * space chips lead to search, which drops the outcome of any search that a newer one has
 * overtaken. Query, chosen space and hits are kept with the screen, while progress, error and the
 * mark of the newest search start afresh on each mount. The list of spaces loads separately, so
 * the search works even when that list fails.
 */
import type { KnowledgeHit } from '@ruvo/protocol/organization/work-records';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FilterRow } from '#/design/buttons/FilterChip';
import { SearchField } from '#/design/fields/SearchField';
import { PageTitle } from '#/design/headers/PageTitle';
import { Icon } from '#/design/icons/Icon';
import { useKeptState } from '#/design/kept-with-screen';
import { Stagger } from '#/design/motion/Stagger';
import { FailureBar } from '#/design/status/FailureBar';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { EmptyState } from '#/design/work-kit/EmptyState';
import { Loading } from '#/design/work-kit/Loading';
import { openDoc } from '#/design/work-kit/open-doc';
import { Page } from '#/design/work-kit/Page';
import { useRecord } from '#/features/shared/useRecord';
import { membersOnly } from '#/features/work/members-only';
import { work } from '#/features/work/work-store';
import { trn } from '#/i18n/lookup';
import { failureText } from '#/state/connection/friendly';
import { aboutDocument } from './SourceChip';

/**
 * Other kinds of space find nothing here and get a chip without an icon. The cast where it is read
 * only satisfies the map's key type.
 */
const ICONS = new Map([
  ['restricted', 'lock-closed'],
  ['personal', 'person'],
] as const);

/** A search through the documents that its reader may open. */
export const Spaces = membersOnly(function Spaces() {
  const { data: spaces, error: notLoaded, reload } = useRecord(() => work.spaces());
  // Null stands for all spaces.
  const [chosen, setChosen] = useKeptState<string | null>('space', null);
  const [text, setText] = useKeptState('query', '');
  // Null means no search has succeeded yet, which brings up the hint. An empty list means one
  // found nothing, which brings up the empty state.
  const [hits, setHits] = useKeptState<KnowledgeHit[] | null>('hits', null);
  const [searching, setSearching] = useState(false);
  const [error, setError] = useState<string | null>(null);
  // Holds the mark of the newest search. In a ref, every running search sees the current mark, and
  // changing it causes no render.
  const latest = useRef({});

  /** The newest search wins. */
  async function search(place = chosen) {
    // A blank query stops before the mark changes, so a search already running may still finish
    // and the present hits stay.
    const query = text.trim();
    if (!query) return;
    // Each new object equals only itself, so it can serve as a mark. Search "tax", then "tax form"
    // at once: the second puts its own object in latest, and when the first reply arrives late its
    // mark no longer matches and its hits are dropped.
    const own = {};
    latest.current = own;
    setSearching(true);
    setError(null);
    try {
      // Undefined leaves the search without a limit to one space.
      const found = await work.search(query, place ? [place] : undefined);
      if (latest.current === own) setHits(found);
    } catch (failure) {
      // An overtaken search keeps its failure to itself too. The earlier hits aren't cleared, and
      // the error holds back "Nothing found".
      if (latest.current === own) setError(failureText(failure));
    }
    // An older search that ends first must not take away the loading sign of the newer one.
    if (latest.current === own) setSearching(false);
  }

  const choose = (place: string | null) => {
    // With a query in the field, a tap on a chip searches again at once. Without one it only
    // changes the choice.
    setChosen(place);
    // The place is handed over because chosen still has its old value in this render. Null for all
    // spaces gets through as well, since a default parameter replaces only undefined.
    void search(place);
  };

  // While a search runs, the loading sign takes the place of the hits, and they return or change
  // when it ends.
  return (
    <Page title="Search spaces">
      <PageTitle
        title="Search spaces"
        lead={
          spaces
            ? verbatim(trn(spaces.length, 'one:{n} space you can open|other:{n} spaces you can open'))
            : verbatim(' ')
        }
      />
      <FailureBar failure={notLoaded ?? undefined} onRetry={() => void reload()} />
      <SearchField
        autoFocus
        placeholder="Search documents"
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => void search()}
      />
      {spaces?.length ? (
        <FilterRow style={styles.chips}>
          <Chip label="All spaces" tone={chosen ? 'dim' : 'accent'} onPress={() => choose(null)} />
          {spaces.map(({ id, name, kind }) => (
            <Chip
              key={id}
              label={verbatim(name)}
              icon={ICONS.get(kind as 'restricted')}
              tone={chosen === id ? 'accent' : 'dim'}
              onPress={() => choose(id)}
            />
          ))}
        </FilterRow>
      ) : null}
      <ErrorText>{error}</ErrorText>
      {searching ? <Loading n={3} label="Searching…" /> : null}
      {!searching && !error && hits?.length === 0 ? (
        <EmptyState
          icon="search-outline"
          title="Nothing found"
          body="Only documents you're allowed to open are searched. Try other words, or ask the company."
          isNews
        />
      ) : null}
      {searching
        ? null
        : hits?.map((hit, index) => (
            <Stagger key={`${hit.documentId}/${hit.chunkId}`} i={index}>
              <Hit hit={hit} />
            </Stagger>
          ))}
      {hits || searching ? null : (
        <Text style={type.caption}>
          Results only include documents shared to a space you're in and that you can open in the source app.
        </Text>
      )}
    </Page>
  );
});

/**
 * A hit is a passage and not a whole document, so the list's key joins the document's id with the
 * chunk's. Without a url the card shows no open icon and can't be pressed.
 */
const Hit = ({ hit }: { hit: KnowledgeHit }) => (
  <Card
    style={styles.hit}
    label={speak(verbatim(hit.title), verbatim(hit.space ?? ''))}
    onPress={hit.url ? () => openDoc(hit.url) : undefined}
  >
    <View style={styles.head}>
      <Text numberOfLines={1} style={styles.title}>
        {verbatim(hit.title)}
      </Text>
      {hit.url ? <Icon name="open-outline" size={16} color={colors.textDim} /> : null}
    </View>
    <Text numberOfLines={3} style={type.small}>
      {verbatim(hit.snippet)}
    </Text>
    <Text style={type.caption}>{verbatim(aboutDocument(hit))}</Text>
  </Card>
);

const styles = StyleSheet.create({
  // To the edges of the page.
  chips: { marginHorizontal: -space(4) },
  hit: { gap: space(1.5) },
  head: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  title: { ...type.heading, flex: 1 },
});
