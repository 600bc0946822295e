/*
 * Lets the user pick a model tier for the chat and turn longer thinking on or off. A tier goes up
 * through `onPick` to `onChoice`, and the caller sends back the new `state`. The toggle bypasses
 * the caller and writes to `thinkingPref`, so it is there even when `state` is null.
 */
import type { ModelState } from '@ruvo/client/chats/sessions-domain';
import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';
import { StyleSheet, View } from 'react-native';
import { Toggle } from '#/design/fields/Toggle';
import { MenuLabel, MenuNote, MenuSeparator } from '#/design/overlays/menu-texts';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { space } from '#/design/theme';
import { tierName } from '#/i18n/tier-name';
import { thinkingPref } from '#/state/outbox/chat-metadata';

interface ModelSheetProps {
  open: boolean;
  onClose: () => void;
  /** Null when there is no model to choose. */
  state: ModelState | null;
  /** Null stands for the default. */
  onChoice: (tier: ModelTier | null) => void;
}

/**
 * Null can't be a key here, so 'default' stands for it.
 */
const DESCRIPTIONS: Record<ModelTier | 'default', string> = {
  default: 'Thinks a medium amount: careful, balanced answers.',
  smart: 'Thinks the most: the deepest answers for writing, code and hard questions.',
  fast: 'Thinks a little: the quickest answers.',
};

export const ModelSheet = ({ state, onChoice, ...sheet }: ModelSheetProps) => (
  <Sheet {...sheet} title="Model" testID="model">
    {state ? (
      <Tiers
        state={state}
        onPick={(tier) => {
          // Each pick closes the sheet, but picking the current tier reports nothing. On the
          // default, null equals null and `onChoice` isn't called.
          sheet.onClose();
          if (tier !== state.choice) onChoice(tier);
        }}
      />
    ) : null}
    <ThinkLonger />
  </Sheet>
);

function Tiers({ state, onPick }: { state: ModelState; onPick: (tier: ModelTier | null) => void }) {
  // Tiers that aren't available drop out, while null stays in front: with just 'fast' available,
  // the options are null and 'fast'.
  const offered = state.tiers.filter(({ available }) => available).map(({ id }) => id);
  return (
    <>
      <MenuLabel>This chat</MenuLabel>
      {[null, ...offered].map((tier) => (
        <SheetOption
          key={tier}
          label={tierName(tier)}
          description={DESCRIPTIONS[tier ?? 'default']}
          selected={tier === state.choice}
          onPress={() => onPick(tier)}
        />
      ))}
      <MenuNote>Switching keeps this chat's history.</MenuNote>
      <MenuSeparator />
    </>
  );
}

/** Holds for every chat on this phone. */
function ThinkLonger() {
  // `use` subscribes to the preference, so the toggle and the hint change together once `set` has
  // stored it.
  const on = thinkingPref.use();
  const hint = on
    ? 'On: more careful answers, a little slower.'
    : 'Off: faster. Turn on for more careful answers.';
  return (
    <View style={styles.row}>
      <RowTexts title="Think longer" subtitle={hint} />
      <Toggle label="Think longer" value={on} onValueChange={thinkingPref.set} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    paddingVertical: space(2),
  },
});
