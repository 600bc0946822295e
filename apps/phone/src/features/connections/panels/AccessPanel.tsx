/*
 * Lists what a connected service may let the assistant do, with a pill for what is on and a button
 * for what is off. The panel keeps no state: the card says what is allowed, and a press goes
 * through the row's own press handler to onAllow. The sentence at the bottom depends on whether
 * the access counts as limited.
 */
import { isLimited } from '@ruvo/protocol/connections/access-scopes';
import { StyleSheet } from 'react-native';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { accessLabel } from '#/i18n/access-texts';
import { currentLocale } from '#/i18n/lookup';
import { PanelFrame } from './FlowPanel';
import { PanelButton, PanelButtons } from './PanelButtons';
import { look } from './panel-look';

interface AccessPanelProps {
  /**
   * Its access list may be missing. It then counts as empty, and only the two sentences and the
   * Done button remain.
   */
  card: ConnectionCard;
  /**
   * Shared by the rows: while it is true, each Allow button shows as busy, not just the one that
   * was pressed.
   */
  busy: boolean;
  /** Reading is allowed as a whole: then there is no `access`. */
  onAllow: (access?: string) => void;
  onClose: () => void;
}

/** What a connected service lets the assistant do. */
export function AccessPanel({ card: { access = [] }, busy, onAllow, onClose }: AccessPanelProps) {
  return (
    <PanelFrame>
      <Text style={look.text}>
        Reading is on from the start. Ruvo asks you the first time it needs to do more.
      </Text>
      {access.map(({ id, write, on }) => {
        // Used twice, as the visible text and in the button's spoken label, since "Allow" alone
        // would sound the same in each row.
        const label = verbatim(accessLabel(id, currentLocale()));
        // An entry with write set passes its id to onAllow. One without it passes undefined, which
        // asks for reading as a whole.
        return (
          <AnswerRow key={id} style={styles.row}>
            {(press) => (
              <>
                <Text style={styles.label}>{label}</Text>
                {on ? (
                  <Pill tone="ok" label="On" />
                ) : (
                  <PanelButton
                    kind="secondary"
                    size="sm"
                    title="Allow"
                    accessibilityLabel={speak('Allow', label)}
                    busy={busy}
                    onPress={() => press(() => onAllow(write ? id : undefined))}
                  />
                )}
              </>
            )}
          </AnswerRow>
        );
      })}
      <Text style={look.dim}>
        {isLimited(access)
          ? 'You turned some access off when you connected. Allow it again any time.'
          : "Anything that's off, Ruvo asks for in chat when it needs it."}
      </Text>
      <PanelButtons>
        <PanelButton kind="ghost" title="Done" onPress={onClose} />
      </PanelButtons>
    </PanelFrame>
  );
}

/**
 * The row never wraps. A long label shrinks and breaks within its own width instead, so the pill
 * or button keeps its place at the end.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexWrap: 'nowrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: space(3),
      minHeight: MIN_HIT,
    },
    label: { ...type.small, flexShrink: 1, color: colors.text },
  }),
);
