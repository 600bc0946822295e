/*
 * Lets the user choose which changes of a store need approval, as a group of radio rows with a
 * toggle for money moves below. Both controls report through save, which passes ifStill, then
 * useDoing, then changeStore. The selection is read from the store prop and no local copy is kept,
 * so a press shows as work in progress until an updated store arrives. One doing value covers both
 * controls, so a second change can't start while the first is being saved.
 */
import { confirmHighRiskView, modeRows } from '@ruvo/client/stores/store-views';
import type { ShopifyStore, ShopifyStorePatch } from '@ruvo/protocol/stores/store-records';
import { StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Toggle } from '#/design/fields/Toggle';
import { CheckMark } from '#/design/icons/CheckMark';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { textOf } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { useStill } from '#/features/approvals/useStill';
import { useWhyNot } from '#/features/shared/useWhyNot';
import { changeStore } from '#/features/stores/store-actions';
import { useDoing } from '#/state/useDoing';

/**
 * Which changes of a store ask first. Nothing counts as chosen before the service has said so, and nothing is chosen by a
 * finger that was on its way to something else.
 */
export function ModeCard({ store }: { store: ShopifyStore }) {
  // Holds the name of the change being saved: a mode's value for a radio row, or 'money' for the
  // toggle. The row whose value matches is faded, and all controls are off while it isn't null.
  const { doing, error, run } = useDoing<string>();
  const whyNot = useWhyNot("Couldn't save that.");
  const money = confirmHighRiskView(store);
  // place goes on the view around both controls, and ifStill wraps the save. They belong together:
  // without place on that view, ifStill would have nothing to judge by.
  const { place, ifStill } = useStill();

  // The patch carries only the field that changes. Choosing a mode sends { approvalMode: value }
  // and leaves confirmHighRisk out, and the toggle does the reverse.
  const save = (what: string, change: ShopifyStorePatch) =>
    ifStill(
      () =>
        void run(
          what,
          async (tell) => {
            // Awaited before the tap, so the finger feels a change that was accepted. If this
            // throws, the tap is skipped and whyNot words the error.
            await changeStore(store, change, tell);
            tap();
          },
          whyNot,
        ),
    );

  // Pressing the row that is already selected sends nothing. The toggle can be moved only in
  // 'full_auto'; in the other modes it still shows its value and hint but is disabled.
  return (
    <Card style={styles.card}>
      <View {...place}>
        <View role="radiogroup" aria-label={textOf('When Ruvo changes your store')}>
          {modeRows(store.approvalMode).map(({ value, label, description, selected }) => (
            <Target
              key={value}
              role="radio"
              label={speak(label, description)}
              checked={selected}
              disabled={doing !== null}
              onPress={() => selected || save(value, { approvalMode: value })}
              style={({ pressed }) => [
                styles.row,
                pressed && { backgroundColor: colors.hover },
                doing === value && { opacity: 0.6 },
              ]}
            >
              <View style={styles.texts}>
                <Text style={type.ui}>{label}</Text>
                <Text style={type.small}>{description}</Text>
              </View>
              <View style={styles.check}>
                {selected ? <CheckMark size={18} color={colors.accentStrong} /> : null}
              </View>
            </Target>
          ))}
        </View>
        <View style={[styles.row, styles.money]}>
          <View style={styles.texts}>
            <View style={styles.label}>
              <Text style={type.ui}>Always confirm money moves</Text>
              {money.recommended ? <Chip label="Recommended" /> : null}
            </View>
            <Text style={type.small}>{money.hint}</Text>
          </View>
          <Toggle
            label="Always confirm money moves"
            hint={money.hint}
            value={money.value}
            disabled={store.approvalMode !== 'full_auto' || doing !== null}
            onValueChange={(confirmHighRisk) => save('money', { confirmHighRisk })}
          />
        </View>
      </View>
      <View style={styles.error}>
        <ErrorText>{error}</ErrorText>
      </View>
    </Card>
  );
}

/**
 * Where styles are combined, the later one wins: money comes after row, so its borderRadius of 0
 * replaces the rounded corners under the dividing line. The check column keeps a width of 18, the
 * size of the mark, even when empty, so the texts don't shift as the selection moves.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { paddingVertical: space(2), paddingHorizontal: space(2) },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: height.row,
      paddingVertical: space(2.5),
      paddingHorizontal: space(2),
      borderRadius: radius.md,
    },
    texts: { flex: 1, gap: space(0.5) },
    check: { width: 18 },
    money: {
      marginTop: space(1),
      borderRadius: 0,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    label: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space(2), rowGap: 2 },
    error: { paddingHorizontal: space(2) },
  }),
);
