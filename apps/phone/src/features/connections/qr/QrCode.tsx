import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import type { Words } from '#/design/text/verbatim';
import { textOf } from '#/design/text/verbatim';
import { radius } from '#/design/theme';
import { qrMatrix } from './qr-matrix';

interface QrCodeProps {
  value: string;
  /** In points. */
  size?: number;
  label?: Words;
}

/** Black on white in every scheme: cameras read no other. */
export function QrCode({ value, size = 232, label = 'WhatsApp link QR code' }: QrCodeProps) {
  const { path, viewBox } = useMemo(() => qrMatrix(value), [value]);
  return (
    <View accessible role="img" aria-label={textOf(label)} style={styles.paper}>
      <Svg width={size} height={size} viewBox={`0 0 ${viewBox} ${viewBox}`}>
        <Rect width={viewBox} height={viewBox} fill="#FFFFFF" />
        <Path d={path} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  paper: { alignSelf: 'center', padding: 8, borderRadius: radius.md, backgroundColor: '#FFFFFF' },
});
