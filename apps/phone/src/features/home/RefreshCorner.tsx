import { StyleSheet, View } from 'react-native';
import { useBesideTitle } from '#/design/headers/beside-title';

/** Keeps the button with which a browser loads the page anew out of the way. On phones the page is pulled. */
export function RefreshCorner() {
  const button = useBesideTitle();
  return button ? <View style={styles.corner}>{button}</View> : null;
}

// The greeting comes after it and is as wide as the page.
const styles = StyleSheet.create({ corner: { position: 'absolute', top: 0, end: 0, zIndex: 1 } });
