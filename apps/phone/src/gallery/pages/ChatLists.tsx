/*
 * Lays out chat rows as a list by day, as an unsent chat and as a search result, followed by the
 * texts for waiting and for empty results. The rows share one set of props and one set of actions,
 * of which only drawAside does something: it stores the id of the row that is drawn aside. As
 * there is a single id for the page, drawing one row aside puts the previous one back, even across
 * sections.
 */
import type { FoundSession } from '@ruvo/client/chats/merge-search';
import { useMemo, useState } from 'react';
import { ChatRow, type RowActions } from '#/features/chats/ChatRow';
import { GroupTitle, NoteLine } from '#/features/chats/group-texts';
import { MoreToCome, NothingFound } from '#/features/chats/search-states';
import { Specimen } from '#/gallery/Specimen';
import { SHOP } from '#/gallery/sample-workspaces';

const MINUTE_S = 60;
/**
 * Seconds since the epoch, as Date.now() counts milliseconds. It is read once when the module
 * loads, so the times below don't move while the page is open: four minutes ago is now - 240.
 */
const now = Date.now() / 1000;
const cloud = { kind: 'cloud', deviceId: null, name: 'Ruvo cloud', os: null } as const;

/**
 * The id 'long' is compared further down to mark the waiting row, and the second entry is the base
 * of the search result. The last row has just an id, a null title and a time 3000 minutes back,
 * which is 50 hours, to show how little a row can carry.
 */
const ROWS: FoundSession[] = [
  {
    id: 'videos',
    title: 'Lecture videos',
    preview: 'There are 75 of them, so this takes a while.',
    last_active: now - 4 * MINUTE_S,
    origin: cloud,
    run_state: 'running',
  },
  {
    id: 'long',
    title: 'What to do with the old boat in the harbour before the winter storms come',
    preview: 'Lift it out in October, and wash the hull at once while the weed is still soft.',
    last_active: now - 90 * MINUTE_S,
    source: 'voice',
    workspace: SHOP,
    origin: { kind: 'node', deviceId: null, name: 'Studio', os: 'macos', online: false },
    run_state: 'waiting_for_approval',
  },
  { id: 'untitled', title: null, last_active: now - 3000 * MINUTE_S },
];
/**
 * Copies the second row but takes an id of its own; with the same id, both rows would be drawn
 * aside together. The snippet wraps each match in >>> and <<<.
 */
const FOUND: FoundSession = {
  ...ROWS[1]!,
  id: 'found',
  snippet: 'Lunch in Alfama, then >>>tram<<< 28 back to your bags. The last >>>tram<<< leaves at ten.',
};

export function ChatLists() {
  const [aside, setAside] = useState<string | null>(null);
  // The empty dependency list keeps one actions object for the life of the page, so a render
  // caused by setAside doesn't hand the rows new callbacks. React keeps setAside itself stable.
  const actions = useMemo<RowActions>(
    () => ({ options: () => {}, rename: () => {}, askToDelete: () => {}, drawAside: setAside }),
    [],
  );
  // Spread first into each row, so props written after it win; the unsent row turns isUnsent to
  // true that way. The age is a fixed text and isn't derived from last_active.
  const shared = { isUnsent: false, isGrouped: false, age: '4m', entrance: null, actions };
  return (
    <>
      <Specimen title="By day" bare>
        <GroupTitle text="Today" />
        {ROWS.map((row, index) => (
          <ChatRow
            key={row.id}
            {...shared}
            row={row}
            follows={index > 0}
            isWaiting={row.id === 'long'}
            isAside={row.id === aside}
          />
        ))}
      </Specimen>
      <Specimen title="Not sent yet" bare>
        <ChatRow
          {...shared}
          row={{ id: 'unsent', title: 'A present for Maria', last_active: now }}
          follows={false}
          isUnsent
          isWaiting={false}
          isAside={false}
        />
        <NoteLine text="No chats yet." />
      </Specimen>
      <Specimen title="Found" bare>
        <ChatRow {...shared} row={FOUND} follows={false} isWaiting={false} isAside={aside === 'found'} />
        <MoreToCome text="Searching…" />
      </Specimen>
      <Specimen title="Nothing found" bare>
        <NothingFound isSearching={false} everywhere />
        <NothingFound isSearching={false} everywhere={false} />
      </Specimen>
    </>
  );
}
