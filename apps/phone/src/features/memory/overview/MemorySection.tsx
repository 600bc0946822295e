import type { ExportFormat, MemoryOverview, ResetScope } from '@ruvo/protocol/memory/memory-records';
import { router, useNavigation } from 'expo-router';
import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SearchField } from '#/design/fields/SearchField';
import { TitledPage } from '#/design/headers/TitledPage';
import { Stagger } from '#/design/motion/Stagger';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { attempt } from '#/features/memory/attempt';
import { hasFact } from '#/features/memory/has-fact';
import { LoadState } from '#/features/memory/LoadState';
import { memoryRoute } from '#/features/memory/paths';
import { ReviewOffer } from '#/features/memory/review/ReviewOffer';
import { ReviewSheet } from '#/features/memory/review/ReviewSheet';
import { useMemoryReview } from '#/features/memory/review/useMemoryReview';
import { AddFactSheet } from '#/features/memory/sheets/AddFactSheet';
import { ArchiveSheet } from '#/features/memory/sheets/ArchiveSheet';
import { allPaths } from '#/features/memory/tree';
import { useKnowsLoad } from '#/features/memory/useKnowsLoad';
import { useReturn } from '#/features/memory/useReturn';
import { whenAwake } from '#/features/memory/when-awake';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import { ostrel } from '#/state/connection/ostrel';
import { Actions } from './Actions';
import { pickExportFile, shareExport } from './exporting';
import { type Moving, MovingRows } from './MovingRows';
import { ResetZone } from './ResetZone';
import { SearchResults } from './SearchResults';
import { Topics } from './Topics';
import { UndoReset } from './UndoReset';
import { useMemorySearch } from './useMemorySearch';

const open = (path: string) => router.navigate(memoryRoute(path));

/** What the assistant remembers, all of it. */
export function MemorySection({ tabs }: { tabs: ReactNode }) {
  const { data, error, slow, reload } = useKnowsLoad<MemoryOverview>(() => ostrel.memory());
  const navigation = useNavigation();
  const review = useMemoryReview();
  const [text, setText] = useState('');
  const search = useMemorySearch(text);
  const [sheet, setSheet] = useState<'add' | 'archive' | 'review' | null>(null);
  const [moving, setMoving] = useState<Moving>(null);
  const paths = useMemo(() => allPaths(data?.tree ?? []), [data]);
  const close = () => setSheet(null);

  function refresh(silent = true) {
    // An assistant that was waking up had no answer about its review either.
    if (!review.status) void review.reload();
    return reload(silent);
  }

  useReturn(() => {
    void refresh();
    search.again();
  });

  async function add(path: string, fact: string) {
    const worked = await attempt(() => ostrel.addMemoryFact(path, fact), {
      hasWorked: async () => hasFact((await ostrel.memoryNode(path)).node, fact),
    });
    if (worked) {
      await refresh();
      if (navigation.isFocused()) open(path);
    }
    return worked;
  }

  async function reset(scope: ResetScope) {
    // Nobody may reset twice because an answer got lost: only the last reset can be undone.
    const worked = await attempt(() => ostrel.resetMemory(scope), {
      hasWorked: async () => (await ostrel.memory()).undo?.id !== data?.undo?.id,
    });
    if (worked) void notice('Memory reset');
    void refresh();
    return worked;
  }

  async function undo(id: string) {
    setMoving('undo');
    const hasWorked = async () => !(await ostrel.memory()).undo;
    if (await attempt(() => ostrel.undoMemoryReset(id), { hasWorked })) void notice('Memory is back');
    await refresh();
    setMoving(null);
  }

  async function take(format: ExportFormat) {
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
      setMoving('import');
      const { facts, skills } = await whenAwake(() => ostrel.importMemory(file));
      if (account.aborted) return;
      void notice('Imported', verbatim(trf('Added {facts} facts and {skills} skills.', { facts, skills })));
    } catch (failure) {
      if (!account.aborted) void notice("Couldn't import", errorText(failure));
    }
    setMoving(null);
    void refresh();
  }

  return (
    <>
      <TitledPage
        title="What Ruvo knows"
        lead="Everything Ruvo remembers about you, laid out the way Ruvo reads it. Changes apply from the next message, even in open chats."
        onRefresh={() => refresh()}
      >
        {tabs}
        <ReviewOffer review={review} onOpen={() => setSheet('review')} />
        {data?.undo ? <UndoReset undo={data.undo} busy={moving === 'undo'} onUndo={undo} /> : null}
        <SearchField
          value={text}
          onChangeText={setText}
          placeholder="Search what Ruvo remembers"
          style={styles.search}
        />
        <SearchResults
          {...search}
          onOpen={({ archived, path }) => (archived ? setSheet('archive') : open(path))}
        />
        <LoadState loaded={data !== null} error={error} slow={slow} onRetry={() => void refresh(false)} />
        {data ? (
          <>
            <Stagger i={0}>
              <Topics overview={data} onOpen={open} />
            </Stagger>
            <Stagger i={1}>
              <Actions overview={data} review={review.status} onOpen={setSheet} />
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
        onApplied={() => void refresh()}
      />
      <ArchiveSheet open={sheet === 'archive'} onClose={close} onChanged={() => void refresh()} />
      <AddFactSheet open={sheet === 'add'} onClose={close} paths={paths} onAdd={add} />
    </>
  );
}

const styles = StyleSheet.create({
  search: { marginTop: space(5) },
});
