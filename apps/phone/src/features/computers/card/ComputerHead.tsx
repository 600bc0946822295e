/*
 * Draws the top of a computer's card: a glyph, the name, a line with presence and platform, and a
 * pill for the control state. The state is handed in, while presence is worked out here from the
 * computer and the server's time.
 */
import type { Computer } from '@ruvo/client/computers/computer';
import type { ControlState, ControlTone } from '@ruvo/client/computers/control-state';
import { platformName } from '@ruvo/client/computers/platform';
import { StyleSheet, View } from 'react-native';
import { GlyphTile } from '#/design/icons/GlyphTile';
import { Dot } from '#/design/status/Dot';
import { Pill, type Tone } from '#/design/status/Pill';
import { textsLayout } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { BesideLine } from '#/features/approvals/BesideLine';
import { presenceLabel } from '#/features/computers/computer-words';
import { useServerNow } from '#/features/shared/useServerNow';
import { tr } from '#/i18n/lookup';

/**
 * As a Record over ControlTone it must have an entry for each tone, so a tone added to that type
 * fails the type check until it is mapped here. Only idle changes its name, to dim.
 */
const PILL_TONES: Record<ControlTone, Tone> = { ok: 'ok', warn: 'warn', bad: 'bad', idle: 'dim' };

/** Names the computer, and says whether it is there and what it is good for. */
export function ComputerHead({ computer, state }: { computer: Computer; state: ControlState }) {
  const { name, online, last_seen, screen } = computer;
  // The second argument is true only for a computer that is offline, where the label has to tell
  // how long ago it was seen.
  const now = useServerNow(30_000, !online);
  // It counts as working when its screen has a holder; no screen at all gives false.
  const presence = presenceLabel({ online, working: Boolean(screen?.holder), lastSeen: last_seen }, now);
  const lines = useMostLines(1);
  // An empty name falls back to the translated word for a computer. An offline one gets no pill,
  // since the dot and the presence text already say it.
  return (
    <View style={styles.head}>
      <GlyphTile name="laptop" size={44} />
      <View style={[textsLayout, { rowGap: space(1.5) }]}>
        <View style={styles.texts}>
          <Text role="heading" aria-level={2} numberOfLines={lines} style={type.heading}>
            {verbatim(name || tr('Computer'))}
          </Text>
          <View style={styles.presence}>
            <BesideLine>
              <Dot tone={online ? 'on' : 'off'} size={7} />
            </BesideLine>
            <Text style={[type.small, { flexShrink: 1 }]}>
              {verbatim(`${presence} · ${tr(platformName(computer))}`)}
            </Text>
          </View>
        </View>
        {state.code === 'offline' ? null : <Pill label={state.label} tone={PILL_TONES[state.tone]} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space(3) },
  // Where its name is long, what stands beside it goes below.
  texts: { flexGrow: 1, flexShrink: 1, minWidth: 130 },
  presence: { flexDirection: 'row', gap: space(1.5) },
});
