import { type KnownTab, tabStatus } from '@ruvo/client/remote-browser/tabs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { addressInSight } from './address-in-sight';

interface AddressRowProps {
  tab: KnownTab;
  streaming: boolean;
}

/** Where the tab is, and whose turn it is there. */
export const AddressRow = memo(function AddressRow({ tab, streaming }: AddressRowProps) {
  const status = tabStatus(tab, streaming);
  // What is typed into such a page can be read on its way.
  const isOpen = /^http:/i.test(tab.url);
  return (
    <View style={styles.row}>
      {isOpen ? (
        <Icon name="lock-open" size={11} color={colors.warnText} />
      ) : (
        <Icon name="lock-closed" size={11} color={colors.textFaint} />
      )}
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[type.caption, styles.address]}>
        {verbatim(addressInSight(tab.url))}
      </Text>
      {status === 'closed' ? <Pill label="Closed" /> : null}
      {status === 'finished' ? <Pill tone="ok" label="Yours to use" /> : null}
      {status === 'waiting' ? <Pill tone="warn" label="Ruvo needs you" /> : null}
      {tab.busy ? <Pill tone="busy" label="Ruvo is working here" /> : null}
    </View>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(1.5),
    minHeight: 22,
    paddingHorizontal: space(1),
  },
  address: { flex: 1 },
});
