/*
 * Puts the memory page together: it loads the overview and lays out search, topics, actions,
 * export, import and reset, with three sheets over them. The children draw from the one loaded
 * record. Changes go to the server and are followed by a reload, so rows aren't patched by hand.
 * Several changes come with a second function that reads the server again and tells whether the
 * change is there. `sheet` names the one sheet that is open, and `moving` the one transfer or undo
 * under way.
 */
import type { ExportFormat, ResetScope } from '@ruvo/protocol/memory/memory-records';
import { router, useNavigation } from 'expo-router';
import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SearchField } from '#/design/fields/SearchField';
import { TitledPage } from '#/design/headers/TitledPage';
import { useKeptState } from '#/design/kept-with-screen';
import { Stagger } from '#/design/motion/Stagger';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { attempt, change, takeAway } from '#/features/memory/change';
import { hasFact } from '#/features/memory/has-fact';
import { LoadState } from '#/features/memory/LoadState';
import { memoryRoute } from '#/features/memory/paths';
import { ReviewOffer } from '#/features/memory/review/ReviewOffer';
import { ReviewSheet } from '#/features/memory/review/ReviewSheet';
import { useMemoryReview } from '#/features/memory/review/useMemoryReview';
import { AddFactSheet } from '#/features/memory/sheets/AddFactSheet';
import { ArchiveSheet } from '#/features/memory/sheets/ArchiveSheet';
import { allPaths } from '#/features/memory/tree';
import { useRecord } from '#/features/shared/useRecord';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { Actions } from './Actions';
import { importMemory, pickExportFile, shareExport } from './exporting';
import { type Moving, MovingRows } from './MovingRows';
import { ResetZone } from './ResetZone';
import { SearchResults } from './SearchResults';
import { Topics } from './Topics';
import { UndoReset } from './UndoReset';
import { useMemorySearch } from './useMemorySearch';

const open = (path: string) => router.navigate(memoryRoute(path));

/** What the assistant remembers, all of it. */
export function MemorySection({ tabs }: { tabs: ReactNode }) {
  const { data, error, slow, reload } = useRecord(() => ostrel.memory());
  const navigation = useNavigation();
  const review = useMemoryReview();
  const [text, setText] = useKeptState('query', '');
  // Handing over `data` repeats the search when a new record arrives, so the hits follow changes
  // made from this page.
  const found = useMemorySearch(text, data);
  const [sheet, setSheet] = useState<'add' | 'archive' | 'review' | null>(null);
  const [moving, setMoving] = useState<Moving>(null);
  const paths = useMemo(() => allPaths(data?.tree ?? []), [data]);
  const close = () => setSheet(null);
  // The offer to review stands above all of it, and would push it away.
  const shown = review.isAnswered ? data : null;

  // A rejected change skips the reload and the move to the topic, and goes on to the sheet that
  // called. The focus is checked last because the user may have left during the waits, and opening
  // the topic would then pull them away from where they are.
  async function add(path: string, fact: string) {
    await change(
      () => ostrel.addMemoryFact(path, fact),
      async () => hasFact((await ostrel.memoryNode(path)).node, fact),
    );
    await reload();
    if (navigation.isFocused()) open(path);
  }

  async function reset(scope: ResetScope) {
    const look = async () => {
      const { undo } = await ostrel.memory();
      // A new undo id is the sign that this reset went through. With "a" in the loaded record,
      // finding "a" again proves nothing and gives undefined, while "b" gives true.
      return undo && undo.id !== data?.undo?.id ? true : undefined;
    };
    // Never twice: only the last reset can be undone.
    const worked = await attempt(() => sure<unknown>(() => ostrel.resetMemory(scope), look));
    if (worked) void notice('Memory reset');
    // Runs after a failure too. It isn't awaited, so the reset form gets its answer without
    // waiting for the load.
    void reload();
    return worked;
  }

  async function undo(id: string) {
    setMoving('undo');
    // The undo counts as done once the server no longer offers this id, whether it offers none or
    // a different one. `|| undefined` turns a plain false into "no sign of it yet".
    const bringBack = () =>
      takeAway<unknown>(
        () => ostrel.undoMemoryReset(id),
        async () => (await ostrel.memory()).undo?.id !== id || undefined,
      );
    if (await attempt(bringBack)) void notice('Memory is back');
    // Awaited before `moving` is cleared, so the undo button stays busy through the reload and
    // isn't freed while the old record is still on show.
    await reload();
    setMoving(null);
  }

  async function take(format: ExportFormat) {
    // Taken before the first wait, so the check below is against the signal that was current when
    // the export began. Once that is aborted, a failure is dropped without a notice.
    const account = accountSignal();
    setMoving(format);
    await shareExport(format).catch((failure) => {
      if (!account.aborted) void notice("Couldn't export", errorText(failure));
    });
    setMoving(null);
  }

  async function bring() {
    const account = accountSignal();
    try {
      const file = await pickExportFile();
      if (!file || account.aborted) return;
      // Set only after a file was chosen: while the picker is open, or when it is closed without a
      // choice, the row doesn't claim to be importing.
      setMoving('import');
      const { facts, skills } = await importMemory(file);
      if (account.aborted) return;
      void notice('Imported', verbatim(trf('Added {facts} facts and {skills} skills.', { facts, skills })));
    } catch (failure) {
      if (!account.aborted) void notice("Couldn't import", errorText(failure));
    }
    // The catch falls through to here, so a failed import also frees the rows and loads the record
    // again.
    setMoving(null);
    void reload();
  }

  // The undo card goes by `data` and may stand before the review has answered, while the topics
  // and all below them go by `shown` and wait for both. The results are keyed by the trimmed text,
  // so another query starts with a short list again. An archived hit opens the archive sheet,
  // other hits their topic.
  return (
    <>
      <TitledPage
        title="What Ruvo knows"
        lead="Everything Ruvo remembers about you, laid out the way Ruvo reads it. Changes apply from the next message, even in open chats."
        onRefresh={reload}
      >
        {tabs}
        <ReviewOffer review={review} onOpen={() => setSheet('review')} />
        {data?.undo ? <UndoReset undo={data.undo} busy={moving === 'undo'} onUndo={undo} /> : null}
        {review.isAnswered ? (
          <SearchField
            value={text}
            onChangeText={setText}
            placeholder="Search what Ruvo remembers"
            style={styles.search}
          />
        ) : null}
        {found ? (
          <SearchResults
            key={text.trim()}
            found={found}
            onOpen={({ archived, path }) => (archived ? setSheet('archive') : open(path))}
          />
        ) : null}
        <LoadState loaded={shown !== null} error={error} slow={slow} onRetry={() => void reload()} />
        {shown ? (
          <>
            <Stagger i={0}>
              <Topics overview={shown} onOpen={open} />
            </Stagger>
            <Stagger i={1}>
              <Actions overview={shown} review={review.status} onOpen={setSheet} />
            </Stagger>
            <Stagger i={2}>
              <MovingRows moving={moving} onExport={take} onImport={bring} />
            </Stagger>
            <Stagger i={3}>
              <ResetZone onReset={reset} />
            </Stagger>
          </>
        ) : null}
      </TitledPage>
      <ReviewSheet
        open={sheet === 'review'}
        onClose={close}
        review={review}
        onApplied={() => void reload()}
      />
      <ArchiveSheet open={sheet === 'archive'} onClose={close} onChanged={() => void reload()} />
      <AddFactSheet open={sheet === 'add'} onClose={close} paths={paths} onAdd={add} />
    </>
  );
}

const styles = StyleSheet.create({
  search: { marginTop: space(5) },
});
