/*
 * Lets somebody choose which spaces a teammate reads and saves the choice in one go. The saved
 * state comes from `agent.spaceIds`, and `touched` lies over it with only the differences, which
 * `reads` combines for each switch. Saving sends those differences through `changeSpaces`. Spaces
 * the service refuses are marked on their own rows where possible, and otherwise explained below
 * the button.
 */
import { assignableSpaces, refusedSpaceIds } from '@ruvo/client/organization/teammate-rules';
import type { WorkAgent } from '@ruvo/protocol/organization/work-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Toggle } from '#/design/fields/Toggle';
import { FailureBar } from '#/design/status/FailureBar';
import { Skeleton } from '#/design/status/Skeleton';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { useRecord } from '#/features/shared/useRecord';
import { work } from '#/features/work/work-store';
import { trn } from '#/i18n/lookup';
import { failureText } from '#/state/connection/friendly';
import type { Tell } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';
import { changeSpaces, type Reads, readsAll } from './teammate-actions';

interface SpacesCardProps {
  agent: WorkAgent;
  /**
   * While this is undefined, any owner counts as somebody else, and their readable spaces are
   * looked up.
   */
  myId: string | undefined;
}

const REFUSED = "You or its owner can't read this Space, so the teammate can't have it.";
/**
 * The starting value, and the one set again after saving. It is shared, so it must never be
 * changed in place; `toggle` builds new objects.
 */
const UNTOUCHED: Reads = {};

/** Which of the company's spaces a teammate reads. Those that this person can't see stay as they are. */
export function SpacesCard({ agent, myId }: SpacesCardProps) {
  const { ownerId, spaceIds, spacesNone } = agent;
  const { data: spaces, error: notLoaded, reload } = useRecord(() => work.spaces());
  /** What the owner may read. Null when there is no limit, or none that anybody knows of. */
  const { data: ownersIds } = useRecord(async () =>
    ownerId && ownerId !== myId ? work.spaceIdsFor(ownerId) : null,
  );
  /** What somebody has changed here and not saved. It ends with the page: later it would look as if it were so. */
  const [touched, setTouched] = useState(UNTOUCHED);
  const [refused, setRefused] = useState<readonly string[]>([]);
  const { doing, error, run } = useDoing<'save'>();
  const busy = doing !== null;
  // Uses `??`, not `||`, because `false` in `touched` is a real choice: a saved space that has
  // been switched off must not fall back to its saved state.
  const reads = (space: string) => touched[space] ?? spaceIds.includes(space);

  const shown = spaces ? assignableSpaces(spaces) : [];

  function toggle(space: string) {
    // Takes this space out of the differences without changing the state object. `_` is its old
    // entry and isn't used.
    const { [space]: _, ...others } = touched;
    const isOn = !reads(space);
    // A switch put back to its saved state leaves no entry. With `spaceIds` of `['a']`, the first
    // press on `a` gives `{ a: false }` and the second gives `{}`. Save judges by these
    // differences whether anything has changed.
    setTouched(isOn === spaceIds.includes(space) ? others : { ...others, [space]: isOn });
    // A refusal belonged to the choice that was sent, so touching the row removes its mark. Marks
    // on other rows stay.
    setRefused(refused.filter((one) => one !== space));
  }

  async function save(tell: Tell) {
    // If this throws, the lines below are skipped and the unsaved choices remain, ready to be
    // changed or sent again.
    await changeSpaces(agent, touched, tell);
    // From here on the switches follow `agent.spaceIds` alone.
    setTouched(UNTOUCHED);
    setRefused([]);
  }

  // Called by `run` with the failure. Besides choosing the text it marks the refused rows, and it
  // returns null when those marks already say everything.
  function whyNot(failure: unknown): string | null {
    const ids = refusedSpaceIds(failure);
    // Also replaces the marks of an earlier attempt; a failure that names no spaces leaves none.
    // The length check below is needed because `every` is true for an empty list, which would
    // silence failures that have nothing to do with spaces.
    setRefused(ids);
    // One that has no row here can only be told of below.
    const areAllShown = ids.length > 0 && ids.every((one) => shown.some((known) => known.id === one));
    return areAllShown ? null : failureText(failure);
  }

  return (
    <Card style={styles.card}>
      {spacesNone ? (
        <Text style={styles.warning}>
          Reads no Spaces: its Spaces were removed. Choose some below so it can answer from your company's
          knowledge.
        </Text>
      ) : null}
      <FailureBar failure={notLoaded ?? undefined} onRetry={() => void reload()} />
      {spaces || notLoaded ? null : (
        <>
          <Skeleton width="70%" height={14} />
          <Skeleton width="50%" height={14} />
        </>
      )}
      {spaces && shown.length === 0 ? (
        <Text style={type.small}>
          {verbatim(trn(0, 'one:{n} space you can open|other:{n} spaces you can open'))}
        </Text>
      ) : null}
      {shown.map(({ id: place, name }) => {
        // With `ownersIds` of `['a']`, the row for `b` is closed: its switch still shows the
        // current value but can't be moved. The owner's limit is then the one reason given, even
        // if the service has refused the space as well.
        const isClosed = ownersIds !== null && !ownersIds.includes(place);
        return (
          <View key={place} style={styles.row}>
            <View style={styles.texts}>
              <Text style={[type.ui, isClosed && styles.dim]}>{verbatim(name)}</Text>
              {isClosed ? <Text style={type.caption}>Its owner can't read this Space</Text> : null}
              {!isClosed && refused.includes(place) ? <Text style={styles.refused}>{REFUSED}</Text> : null}
            </View>
            <Toggle
              label={verbatim(name)}
              value={reads(place)}
              disabled={isClosed || busy}
              onValueChange={() => toggle(place)}
            />
          </View>
        );
      })}
      <Button
        kind="secondary"
        size="sm"
        title="Save Spaces"
        busy={busy}
        lack={readsAll(agent, touched) ? 'Nothing has changed yet.' : null}
        onPress={() => void run('save', save, whyNot)}
        style={styles.end}
      />
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    warning: { ...type.small, color: colors.warnText },
    row: { flexDirection: 'row', alignItems: 'center', gap: space(3), minHeight: height.lg },
    texts: { flex: 1 },
    dim: { color: colors.textDim },
    refused: { ...type.caption, color: colors.dangerText },
    end: { alignSelf: 'flex-end' },
  }),
);
