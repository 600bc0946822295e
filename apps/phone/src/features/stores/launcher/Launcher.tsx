import { type LauncherRow, launcherView } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Press } from '#/design/buttons/Press';
import { Target } from '#/design/buttons/Target';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { Stagger } from '#/design/motion/Stagger';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { tr, trn } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { layoutIsRtl } from '#/platform/locale';

interface LauncherProps {
  store: ShopifyStore | null;
  onPick: (request: string) => void;
}

/** Things to ask about a store, by area. One area is open at a time. */
export function Launcher({ store, onPick }: LauncherProps) {
  const rows = launcherView(store, undefined, say);
  const [openId, setOpenId] = useState(rows[0]?.id);
  return (
    <View style={styles.list}>
      {rows.map((row, index) => (
        <Stagger key={row.id} i={index}>
          <Area
            row={row}
            isOpen={row.enabled && row.id === openId}
            onTurn={() => setOpenId(row.id === openId ? undefined : row.id)}
            onPick={onPick}
          />
        </Stagger>
      ))}
    </View>
  );
}

interface AreaProps {
  row: LauncherRow;
  isOpen: boolean;
  onTurn: () => void;
  onPick: (request: string) => void;
}

function Area({ row: { label, icon, enabled, reason, prompts }, isOpen, onTurn, onPick }: AreaProps) {
  const about = reason ?? trn(prompts.length, 'one:{n} idea|other:{n} ideas');
  const onward = layoutIsRtl() ? 'arrow-back' : 'arrow-forward';
  const mark = isOpen ? 'chevron-up' : 'chevron-down';
  return (
    <Card style={[styles.area, !enabled && { opacity: 0.6 }]}>
      <Press
        scale={0.99}
        dim={false}
        disabled={!enabled}
        expanded={isOpen}
        accessibilityLabel={enabled ? label : speak(label, 'Unavailable', reason && verbatim(reason))}
        value={enabled ? verbatim(about) : undefined}
        onPress={onTurn}
        style={styles.head}
      >
        <CardHead
          icon={icon}
          title={label}
          subtitle={verbatim(about)}
          right={<Icon name={enabled ? mark : 'lock-closed-outline'} size={16} color={colors.textDim} />}
        />
      </Press>
      {isOpen ? (
        <Animated.View entering={fade()}>
          {prompts.map((request) => (
            <Target
              key={request}
              label={speak('Ask:', request)}
              onPress={() => {
                tap();
                onPick(tr(request));
              }}
              style={({ pressed }) => [styles.request, pressed && { backgroundColor: colors.hover }]}
            >
              <Text style={styles.text}>{request}</Text>
              <Icon name={onward} size={16} color={colors.textDim} />
            </Target>
          ))}
        </Animated.View>
      ) : null}
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    list: { gap: space(3) },
    area: { paddingVertical: 0 },
    head: { minHeight: 56, justifyContent: 'center', paddingVertical: space(3), borderRadius: radius.sm },
    request: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: height.lg,
      paddingVertical: space(2.5),
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    text: { ...type.ui, flex: 1 },
  }),
);
