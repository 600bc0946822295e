/*
 * Lets the user choose which coding engine writes code by default, and whether both run side by
 * side. The connected engines and the one in use come from the store's engine, the user's choices
 * from its settings. Each change goes out through patchSettings, and the controls show what the
 * store holds rather than a copy of their own.
 */
import type { CodingTool } from '@ruvo/protocol/computers/coding-engine';
import { StyleSheet } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { Card } from '#/design/surfaces/Card';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { EngineChoice } from '#/features/chat/empty/EngineChoice';
import { patchSettings } from '#/features/settings/patch-settings';
import { tr, trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';

/**
 * The values double as keys of engine.connected and as what is saved in codingDefaultEngine, so
 * they must match both.
 */
const TOOLS: { value: CodingTool; label: string }[] = [
  { value: 'claude_code', label: 'Claude Code' },
  { value: 'codex', label: 'Codex' },
];

/** Who writes code for the user. */
export function EngineCards() {
  const engine = useStore((state) => state.engine);
  // What the user picked, which can differ from engine.engine, the one named in the text as in
  // use.
  const chosen = useStore((state) => state.settings?.codingDefaultEngine);
  const bestOfTwo = useStore((state) => state.settings?.bestOfTwo ?? false);
  // An engine that isn't connected can't be picked. Until the engine state has loaded, both
  // options are disabled.
  const options = TOOLS.map(({ value, label }) => ({
    value,
    label: verbatim(label),
    disabled: !engine?.connected?.[value],
  }));
  // An engine outside TOOLS, or none at all, is worded as Ruvo itself. The name is shown only once
  // the engine state is there.
  const name = TOOLS.find(({ value }) => value === engine?.engine)?.label ?? tr('Ruvo itself');
  // The saved choice is marked only while it is connected. With 'codex' saved but only
  // 'claude_code' connected, the control gets undefined and so doesn't show a disabled option as
  // chosen.
  return (
    <>
      <EngineChoice />
      <Card style={styles.engine}>
        <Text style={type.small}>
          {engine
            ? verbatim(trf('Using {engine} for coding.', { engine: name }))
            : 'Connect Claude Code or Codex in Connections.'}
        </Text>
        <Segmented
          acts
          label="Default engine"
          value={options.find(({ value, disabled }) => value === chosen && !disabled)?.value}
          options={options}
          onChange={(codingDefaultEngine) => void patchSettings({ codingDefaultEngine })}
        />
      </Card>
      <Card style={styles.second}>
        <SwitchRow
          title="Best of two"
          subtitle="Run both engines and compare"
          value={bestOfTwo}
          onValueChange={(on) => void patchSettings({ bestOfTwo: on })}
        />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({ engine: { gap: space(3) }, second: { marginTop: space(3) } });
