/*
 * Shows one remembered topic and carries out what its reader does there. The path in the address
 * picks the topic; useFollowed loads its node together with the whole tree, looks again by itself,
 * and goes along when another device moves it. Pressing something puts a kind, and perhaps a fact,
 * into `sheet`, which TopicSheets turns into an open sheet. Deletions are run here instead, after
 * a confirmation, and stand in `going` while they last. Changes to the topic's own content go
 * through one `changeTopic`, so their answers end up in the same `data` that the page draws.
 */
import type { MemoryFact, MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { router } from 'expo-router';
import { Fragment, useState } from 'react';
import { StyleSheet } from 'react-native';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { ScrollPage } from '#/design/headers/ScrollPage';
import { Stagger } from '#/design/motion/Stagger';
import { Spinner } from '#/design/status/Spinner';
import { Card, Separator } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { attempt, ifDeleted, takeAway, useChange } from '#/features/memory/change';
import { factCount } from '#/features/memory/fact-words';
import { hasFact } from '#/features/memory/has-fact';
import { LoadState } from '#/features/memory/LoadState';
import { PathLine } from '#/features/memory/PathLine';
import { lastPart, memoryRoute, pathFromParam } from '#/features/memory/paths';
import { TextLink } from '#/features/memory/TextLink';
import { allPaths } from '#/features/memory/tree';
import { useFollowed } from '#/features/memory/useFollowed';
import { useLeave } from '#/features/memory/useLeave';
import { useOwnAddress } from '#/features/memory/useOwnAddress';
import { bringTexts, factKey, moveTexts, useIsWritten, useLostFacts } from '#/features/memory/written-texts';
import { usePathParam } from '#/features/shared/useParams';
import { ostrel } from '#/state/connection/ostrel';
import { forgetWritten, readWritten, writtenAt } from '#/state/records/useWritten';
import { confirmDeletion } from './confirm-deletion';
import { FactBlock } from './FactBlock';
import { type OpenSheet, TopicSheets } from './TopicSheets';

/** One topic of what the assistant remembers. */
export function MemoryNodeScreen() {
  const path = pathFromParam(usePathParam());
  // Has an effect only in a browser, and only when the route holds a "%".
  useOwnAddress(memoryRoute(path));
  // The key gives each path a Topic of its own. Without it, an open sheet, running deletions and
  // the tree last seen by useFollowed would carry over when the route changes to another path.
  return <Topic key={path} path={path} />;
}

function Topic({ path }: { path: string }) {
  /** Every topic that there is. */
  const [paths, setPaths] = useState<string[]>([]);
  // Text that is written but not saved keeps the page open after the topic is gone.
  const isWritten = useIsWritten(path);
  // `isGone` and `data` are separate: a topic that was loaded once and then vanished can have
  // both, and its last known content stays on the page. `isGone` without `data` means that it was
  // never found here.
  const { data, isGone, setData, error, slow, reload, isElsewhere } = useFollowed<MemoryNode, MemoryNode>(
    path,
    {
      // useFollowed starts this before `load`, so the tree and the node are asked for side by
      // side.
      loadTree: async () => (await ostrel.memory()).tree,
      async load(tree) {
        // Awaited before the tree, and not caught: a "not found" has to reach useFollowed, which
        // then searches the tree for the place it moved to.
        const { node } = await ostrel.memoryNode(path);
        // A tree that fails to load doesn't fail the topic. The places from an earlier load are
        // kept then, and no texts are brought over.
        const places = await tree.then(allPaths).catch(() => null);
        if (places) {
          setPaths(places);
          await readWritten();
          // The screen's own path replaces the one in the answer, because the keys of written
          // texts are built from it everywhere else here.
          bringTexts({ ...node, path }, places);
        }
        return node;
      },
      onMoved(to) {
        // Goes before the replace, since the next screen looks for written texts under the new
        // path only.
        moveTexts(path, to);
        router.replace(memoryRoute(to));
      },
      // It can still be saved as something new.
      isWritten,
      fallback: '/knows',
    },
  );
  // Null while no sheet is open.
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // An empty name falls back on the path too, as does a topic that is still loading.
  const name = data?.name || lastPart(path);
  // A link may say anything: what nobody knows isn't shown as a name.
  const isUnknown = isGone && !data;
  const leave = useLeave('/knows');
  /** The facts that are being deleted, and this path if the topic is. */
  const [going, setGoing] = useState<readonly string[]>([]);

  // Shared by `forget` and the sheets. The node in an answer becomes the page's data, so it must
  // be the node of this path.
  const changeTopic = useChange(
    () => ostrel.memoryNode(path),
    ({ node }) => setData(node),
    reload,
  );

  // Marks `what` as going until the deletion settles. The mark is taken off after the await, so
  // `deletion` should answer false on failure and not reject; both callers wrap theirs in
  // `attempt`.
  async function whileGoing(what: string, deletion: () => Promise<boolean>) {
    // Both updates start from the current list, because deletions may overlap: with A and B
    // running it goes [A], [A, B], and then [B] once A ends.
    setGoing((others) => [...others, what]);
    const worked = await deletion();
    setGoing((all) => all.filter((other) => other !== what));
    return worked;
  }

  async function forget({ text }: MemoryFact) {
    if (!(await confirmDeletion.ofFact(text))) return;
    // Facts have no id here; the text is what identifies one. It is deleted once the node no
    // longer holds that text.
    const isDone = ({ node }: { node: MemoryNode }) => !hasFact(node, text);
    const send = () => ostrel.deleteMemoryFact(path, text);
    // Text written about the fact is dropped only after the deletion worked. Left behind, it could
    // turn up among the lost facts as something unsaved.
    if (await whileGoing(text, () => attempt(() => changeTopic(send, { isDone, takes: true })))) {
      forgetWritten(factKey(path, text));
    }
  }

  async function forgetAll(topic: MemoryNode) {
    // A second press while the topic is being deleted ends here, before another dialog opens.
    if (going.includes(path) || !(await confirmDeletion.ofTopic(name, topic))) return;
    // `isElsewhere` looks for a new place that is alike by name or content, so that a topic moved
    // by another device can be told from a deleted one.
    const forgetIt = () =>
      takeAway<unknown>(
        () => ostrel.deleteMemoryNode(path),
        () => ifDeleted(() => ostrel.memoryNode(path), isElsewhere),
      );
    // On failure the page loads again, to show what is really there now.
    if (await whileGoing(path, () => attempt(forgetIt))) leave();
    else await reload();
  }

  // The sections and TopicSheets appear together once there is data, so each handler has a topic
  // to work on. Facts are keyed by their text, which therefore has to be unique within a topic. An
  // example for `onClose`: a save begun in "edit" that ends after "add" was opened finds another
  // sheet in the state and leaves it open.
  return (
    <ScrollPage
      header={(scrolled) => (
        <ScreenHeader
          title={isUnknown ? 'What Ruvo knows' : verbatim(name)}
          scrolled={scrolled}
          fallback="/knows"
        />
      )}
      onRefresh={reload}
      style={styles.page}
    >
      <PathLine path={isUnknown ? '' : path} />
      <LoadState loaded={data !== null} error={error} slow={slow} onRetry={() => void reload()} />
      {data ? (
        <>
          <Stagger i={0}>
            <SectionTitle right={<TextLink title="Edit" onPress={() => setSheet({ kind: 'summary' })} />}>
              Summary
            </SectionTitle>
            <Summary topic={data} />
          </Stagger>
          {data.children.length > 0 ? (
            <Stagger i={1}>
              <Inside topics={data.children} />
            </Stagger>
          ) : null}
          <Stagger i={2}>
            <SectionTitle right={<TextLink title="Add" onPress={() => setSheet({ kind: 'add' })} />}>
              Facts
            </SectionTitle>
            <Card style={styles.facts}>
              {(data.facts ?? []).map((fact, index) => (
                <Fragment key={fact.text}>
                  {index > 0 ? <Separator indented={false} /> : null}
                  <FactBlock
                    fact={fact}
                    going={going.includes(fact.text)}
                    onAct={(action) =>
                      action === 'delete' ? void forget(fact) : setSheet({ kind: action, fact })
                    }
                  />
                </Fragment>
              ))}
              <LostFacts
                path={path}
                topic={data}
                onOpen={(text) => setSheet({ kind: 'edit', fact: { text } })}
              />
              {data.facts?.length ? null : <Empty icon="document-text-outline" title="No facts here" />}
            </Card>
          </Stagger>
          <Stagger i={3}>
            <SectionTitle>This topic</SectionTitle>
            <Card>
              <Row
                icon="swap-horizontal-outline"
                title="Rename or move"
                onPress={() => setSheet({ kind: 'moveTopic' })}
              />
              <Row icon="git-merge-outline" title="Merge into…" onPress={() => setSheet({ kind: 'merge' })} />
            </Card>
            <Card style={styles.danger}>
              <Row
                danger
                icon="trash-outline"
                title={data.children.length > 0 ? 'Delete with everything under it' : 'Delete'}
                right={going.includes(path) ? <Spinner size={16} color={colors.textDim} /> : undefined}
                onPress={() => void forgetAll(data)}
              />
            </Card>
          </Stagger>
          <TopicSheets
            topic={data}
            name={name}
            path={path}
            paths={paths}
            sheet={sheet}
            isGone={isGone}
            // What was begun in one may end when another is open.
            onClose={() => setSheet((open) => (open === sheet ? null : open))}
            change={changeTopic}
            reload={reload}
          />
        </>
      ) : null}
    </ScrollPage>
  );
}

function Summary({ topic: { summary, children, facts } }: { topic: MemoryNode }) {
  // Missing and empty facts count the same. Two children and no facts make a folder; two children
  // and one fact give "No summary yet."
  const isFolder = children.length > 0 && !facts?.length;
  return (
    <Card>
      {summary ? (
        <Text selectable style={type.body}>
          {verbatim(summary)}
        </Text>
      ) : (
        <Text style={type.small}>{isFolder ? 'A folder for the topics under it.' : 'No summary yet.'}</Text>
      )}
    </Card>
  );
}

interface LostFactsProps {
  path: string;
  /**
   * Tells whether facts stand above, in which case the first row needs a separator too.
   */
  topic: MemoryNode;
  /**
   * Gets the fact's text as it was stored, not the unsaved text in the row. TopicSheets finds no
   * such fact in the topic and offers to add the text as a new one.
   */
  onOpen: (stored: string) => void;
}

/** Leads back to what was written about facts that others have changed since. */
const LostFacts = ({ path, topic, onOpen }: LostFactsProps) =>
  useLostFacts(path, topic).map((stored, index) => (
    <Fragment key={stored}>
      {index > 0 || topic.facts?.length ? <Separator indented={false} /> : null}
      <Row
        icon="create-outline"
        title={verbatim(writtenAt<string>(factKey(path, stored)) ?? '')}
        subtitle="This wasn't saved yet."
        onPress={() => onOpen(stored)}
      />
    </Fragment>
  ));

/**
 * Lists direct children only; the folder icon marks those with children of their own. The caller
 * leaves it out when there are none, as the heading would stand over an empty card.
 */
const Inside = ({ topics }: { topics: MemoryNode[] }) => (
  <>
    <SectionTitle>Inside</SectionTitle>
    <Card>
      {topics.map(({ path, name, children, count }) => (
        <Row
          key={path}
          icon={children.length > 0 ? 'folder-outline' : 'document-text-outline'}
          title={verbatim(name)}
          subtitle={verbatim(factCount(count))}
          onPress={() => router.navigate(memoryRoute(path))}
        />
      ))}
    </Card>
  </>
);

/**
 * The margin of `danger` sets deletion apart from the card with renaming and merging.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { paddingTop: space(2) },
    facts: { paddingVertical: space(1) },
    danger: { marginTop: space(5) },
  }),
);
