import { LinearGradient } from 'expo-linear-gradient';
import { type PropsWithChildren, use, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { tint } from '#/design/color';
import { ScrollView } from '#/design/surfaces/scrolling';
import { colors } from '#/design/theme';
import { Way } from './Way';

interface SidewaysScrollProps extends PropsWithChildren {
  contentStyle?: StyleProp<ViewStyle>;
  /** Tells by a fade that more follows. */
  fades?: boolean;
}

/** Something that may be wider than the text, and then scrolls by itself. */
export function SidewaysScroll({ contentStyle, fades = false, children }: SidewaysScrollProps) {
  const [offset, setOffset] = useState(0);
  const [visible, setVisible] = useState(0);
  const [whole, setWhole] = useState(0);
  const isRtl = use(Way) === 'rtl';
  const isWider = whole > visible + 1;
  const hasMore = isWider && offset + visible < whole - 1;
  const [from, to] = isRtl ? [1, 0] : [0, 1];
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        // Who moves by keyboard scrolls with the arrow keys.
        tabIndex={isWider ? 0 : undefined}
        scrollEventThrottle={32}
        // To the left, browsers count down from zero.
        onScroll={fades ? ({ nativeEvent }) => setOffset(Math.abs(nativeEvent.contentOffset.x)) : undefined}
        onLayout={({ nativeEvent }) => setVisible(nativeEvent.layout.width)}
        onContentSizeChange={setWhole}
        contentContainerStyle={contentStyle}
      >
        {children}
      </ScrollView>
      {fades && hasMore ? (
        <LinearGradient
          colors={[tint(colors.bg, 0), colors.bg]}
          start={{ x: from, y: 0 }}
          end={{ x: to, y: 0 }}
          style={styles.fade}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  fade: { position: 'absolute', top: 0, bottom: 0, end: 0, width: 28, pointerEvents: 'none' },
});
