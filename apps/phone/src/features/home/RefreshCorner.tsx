import { use, useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { BesideTitle } from '#/design/headers/beside-title';

/** Keeps the button with which a browser loads the page anew out of the way. On phones the page is pulled. */
export function RefreshCorner() {
  const { button, onTaken } = use(BesideTitle) ?? {};
  useLayoutEffect(() => {
    onTaken?.(true);
    return () => onTaken?.(false);
  }, [onTaken]);
  return button ? <View style={styles.corner}>{button}</View> : null;
}

const styles = StyleSheet.create({
  // Its icon, not its frame, ends where the page's cards do.
  corner: { position: 'absolute', top: 0, end: -8 },
});
