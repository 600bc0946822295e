import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface EmptyProps {
  icon: IconName;
  title: Words;
  body?: Words;
  /** Usually a button that puts something here. */
  action?: ReactNode;
  /** Nobody goes to look for it, as while they type what to search for. A screen reader tells of it once. */
  isNews?: boolean;
}

/** Shown in place of a list that is still empty. */
export function Empty({ icon, title, body, action, isNews = false }: EmptyProps) {
  const tell = useEffectEvent(() => announce(speak(title, body)));
  useEffect(() => {
    if (isNews) void tell();
  }, [isNews]);
  return (
    <View {...(!action && spokenAs(speak(title, body)))} style={styles.empty}>
      <IconTile icon={icon} size={44} color={colors.textDim} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {body ? <Text style={styles.body}>{body}</Text> : null}
      {action ? <View style={styles.action}>{action}</View> : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    empty: { alignItems: 'center', paddingVertical: space(12), paddingHorizontal: space(8) },
    title: { ...type.heading, textAlign: 'center', marginTop: space(4) },
    body: { ...type.small, textAlign: 'center', marginTop: space(1), maxWidth: 300 },
    action: { width: '100%', alignItems: 'center', marginTop: space(5) },
  }),
);
