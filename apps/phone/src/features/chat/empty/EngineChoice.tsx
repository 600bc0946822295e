/*
 * Shows a card with a button for each of two coding tools and saves the pressed one as the
 * default. The store alone decides whether the card is there. A press runs from the card through
 * `choose`, which saves the settings and then refreshes the engine. Nothing closes the card by
 * hand: it goes once the store no longer meets the condition.
 */
import type { CodingTool } from '@ruvo/protocol/computers/coding-engine';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { toast } from '#/design/overlays/toast';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { accountSignal } from '#/state/account/account-signal';
import { useStore } from '#/state/account/account-store';
import { saveSettings } from '#/state/account/save-settings';
import { refreshEngine } from '#/state/lifecycle/account-loads';

/** Asks which coding tool to use by default, once there are two and the user hasn't said. */
export function EngineChoice() {
  // Without an `engine` there is no card. Missing `settings` count as no default, so they don't
  // hold the card back.
  const isOpen = useStore(({ engine, settings }) => engine?.needsChoice && !settings?.codingDefaultEngine);
  return isOpen ? <EngineCard onChoose={choose} /> : null;
}

async function choose(codingDefaultEngine: CodingTool) {
  // Taken before the first wait, so it belongs to the account that was there at the press. Once it
  // has aborted, a failure isn't told to whoever is there next.
  const account = accountSignal();
  try {
    // The refresh comes second, so that it asks after the choice was saved. If saving fails, it is
    // skipped.
    await saveSettings({ codingDefaultEngine });
    await refreshEngine();
  } catch {
    if (!account.aborted) toast("Couldn't do that. Try again.", 'alert-circle');
  }
}

const TOOLS = [
  { tool: 'claude_code', name: 'Claude Code' },
  { tool: 'codex', name: 'Codex' },
] as const;

/**
 * `onChoose` has to resolve even when it fails, as `choose` does by catching: after a rejection
 * `busy` would never be cleared and both buttons would stay locked.
 */
export function EngineCard({ onChoose }: { onChoose: (tool: CodingTool) => Promise<void> }) {
  // The tool being saved, or null. Its own button shows as busy, while any value locks both, so a
  // second choice can't overtake the first.
  const [busy, setBusy] = useState<CodingTool | null>(null);
  const press = async (tool: CodingTool) => {
    setBusy(tool);
    await onChoose(tool);
    setBusy(null);
  };
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <IconTile glyph="code" />
        <Text role="heading" aria-level={2} style={styles.title}>
          Default for coding
        </Text>
      </View>
      <Text style={styles.text}>
        Claude Code and Codex are both connected. Which should be your default for coding? You can change it
        in Settings.
      </Text>
      <View style={styles.tools}>
        {TOOLS.map(({ tool, name }) => (
          <Button
            key={tool}
            kind="secondary"
            size="md"
            title={verbatim(name)}
            busy={busy === tool}
            disabled={busy !== null}
            style={styles.tool}
            onPress={() => void press(tool)}
          />
        ))}
      </View>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    title: { ...type.heading, flex: 1 },
    text: { ...type.body, color: colors.textDim },
    tools: { flexDirection: 'row', gap: space(2) },
    tool: { flex: 1 },
  }),
);
