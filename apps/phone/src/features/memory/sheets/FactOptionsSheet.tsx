/*
 * Lets somebody set the privacy level of one fact and choose whether it is kept for good or for a
 * while. Each press sends only the field that it changes through onChange; the new state is not
 * stored here but comes back with the fact prop. A sensitive fact has no choice of keeping, only a
 * note.
 */
import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { FactMeta, MemoryFact } from '@ruvo/protocol/memory/memory-records';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { PRIVACY } from '#/features/memory/fact-words';

interface FactOptionsSheetProps {
  open: boolean;
  onClose: () => void;
  /** Undefined once it is gone. */
  fact: MemoryFact | undefined;
  /**
   * Expected to deal with its own failures: the options become usable again only after its promise
   * has resolved.
   */
  onChange: (meta: FactMeta) => Promise<unknown>;
}

/** Who may hear of a fact, and how long it is kept. */
export function FactOptionsSheet({ open, onClose, fact, onChange }: FactOptionsSheetProps) {
  const [changing, setChanging] = useState(false);

  async function change(meta: FactMeta) {
    // A second press during a change is dropped, not queued.
    if (changing) return;
    setChanging(true);
    await onChange(meta);
    setChanging(false);
  }

  // A fact without a sensitivity counts as normal, so that option is shown as selected. Pressing
  // the selected option sends nothing.
  const level = fact?.sensitivity ?? 'normal';
  // The sheet also closes when the fact disappears while it is open. The keep button sends the
  // opposite of the present state: a fact in the short tier sends keep true, any other sends keep
  // false.
  return (
    <Sheet open={open && fact !== undefined} onClose={onClose} title="Privacy and keeping">
      {fact ? (
        <>
          <Text numberOfLines={3} style={type.body}>
            {verbatim(factForYou(fact.text))}
          </Text>
          <Text style={[type.caption, styles.above]}>Privacy</Text>
          {PRIVACY.map((option) => (
            <SheetOption
              key={option.level}
              label={option.label}
              description={option.hint}
              selected={option.level === level}
              disabled={changing}
              onPress={() => option.level !== level && void change({ sensitivity: option.level })}
            />
          ))}
          <Text style={[type.small, styles.above]}>{keepingNote(fact)}</Text>
          {level === 'sensitive' ? null : (
            <Button
              kind="secondary"
              title={fact.tier === 'short' ? 'Keep for good' : 'Make temporary'}
              icon={fact.tier === 'short' ? 'bookmark-outline' : 'time-outline'}
              busy={changing}
              onPress={() => void change({ keep: fact.tier === 'short' })}
              style={styles.keep}
            />
          )}
        </>
      ) : null}
    </Sheet>
  );
}

/**
 * Sensitivity is looked at before the tier, so a sensitive fact in the short tier is still
 * described as always kept.
 */
function keepingNote({ sensitivity, tier }: MemoryFact) {
  if (sensitivity === 'sensitive') return 'Private facts are always kept until you delete them.';
  if (tier === 'short') return 'Ruvo keeps this for a while, then moves it to the archive.';
  return 'Ruvo keeps this until you delete it.';
}

const styles = StyleSheet.create({
  above: { marginTop: space(5), marginBottom: space(1) },
  keep: { marginTop: space(3) },
});
