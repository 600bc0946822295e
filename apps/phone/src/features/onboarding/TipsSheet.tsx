/*
 * Lists the tips, each with its icon and text, and lets those with an action be tapped to go where
 * they can be tried. A tap on such a row passes its place up to the sheet, which hands the
 * navigation to useFollowUp and then asks the parent to close. The hook's onGone goes to the
 * Sheet, which ties the navigation to the sheet's going away.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { IconTile } from '#/design/icons/IconTile';
import { Stagger } from '#/design/motion/Stagger';
import { Sheet } from '#/design/overlays/Sheet';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { TIPS, type Tip } from './tips';

interface TipsSheetProps {
  open: boolean;
  onClose: () => void;
}

export function TipsSheet({ open, onClose }: TipsSheetProps) {
  // Both halves belong together: follow takes what is to happen next, and the Sheet needs onGone
  // for it to happen.
  const { follow, onGone } = useFollowUp();
  return (
    <Sheet
      open={open}
      onClose={onClose}
      onGone={onGone}
      uninvited
      title="What Ruvo can do"
      picture={<Ruvo pose="idea" size={88} float />}
      testID="tips"
      footer={<Button title="Got it" onPress={onClose} />}
    >
      <Text style={styles.lead}>A few things worth knowing. You can open this again from Settings.</Text>
      {TIPS.map((tip, index) => (
        <Stagger key={tip.id} i={index}>
          <TipRow
            tip={tip}
            onTry={(place) => {
              // Handed over before onClose, so that the navigation is already waiting when the
              // sheet begins to close.
              follow(() => router.navigate(place));
              onClose();
            }}
          />
        </Stagger>
      ))}
    </Sheet>
  );
}

interface TipRowProps {
  tip: Tip;
  /**
   * A tip's action is optional, so its type must be freed of undefined before place can be looked
   * up in it.
   */
  onTry: (place: NonNullable<Tip['action']>['place']) => void;
}

/**
 * The same content is used for both kinds of row, so they look alike but for the action's label.
 */
function TipRow({ tip: { icon, title, body, action }, onTry }: TipRowProps) {
  const content = (
    <>
      <IconTile icon={icon} size={40} />
      <View style={styles.texts}>
        <Text style={type.heading}>{title}</Text>
        <Text style={styles.body}>{body}</Text>
        {action ? <Text style={styles.action}>{action.label}</Text> : null}
      </View>
    </>
  );
  // Without an action there is nowhere to go, so the row is a plain View and isn't announced as
  // something to press. The tip with the id ask is such a row.
  if (!action) return <View style={styles.tip}>{content}</View>;
  return (
    <Press
      scale={0.99}
      accessibilityLabel={speak(action.label, title, body)}
      onPress={() => onTry(action.place)}
      style={styles.tip}
    >
      {content}
    </Press>
  );
}

/**
 * The texts take the width that the icon leaves, so long ones wrap beside it.
 */
const styles = themed(() =>
  StyleSheet.create({
    lead: { ...type.body, color: colors.textDim, textAlign: 'center', marginBottom: space(4) },
    tip: {
      flexDirection: 'row',
      gap: space(3),
      paddingVertical: space(3),
      borderRadius: radius.md,
    },
    texts: { flex: 1, gap: 2 },
    body: { ...type.small, color: colors.textDim },
    action: { ...type.small, color: colors.accentStrong, fontWeight: weight.medium, marginTop: space(1) },
  }),
);
