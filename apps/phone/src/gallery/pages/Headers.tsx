/*
 * Shows the headers of top-level and pushed screens, with large titles, long titles and extra
 * buttons, and the strip beneath a status bar. One button flips a scrolled flag that is passed to
 * several of them, so their scrolled look can be seen without scrolling. The drawer is only
 * reported in words: a line tells whether it is open, and a button closes it while it is.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { MorvaneLogo } from '#/design/brand/MorvaneLogo';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { closeDrawer, drawerIsThere, useDrawerOpen } from '#/design/headers/drawer-open';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { StatusBarScrim } from '#/design/headers/StatusBarScrim';
import { TabHeader } from '#/design/headers/TabHeader';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Pretended insets for a phone with a notch. They apply only within the provider in the last
 * sample, so the headers above keep the insets of the real device.
 */
const NOTCH = { top: 47, bottom: 0, left: 0, right: 0 };

export function Headers() {
  const [scrolled, setScrolled] = useState(false);
  const drawerOpen = useDrawerOpen();
  // Passed directly as the effect, so it runs once on mount, and whatever function it returns is
  // run by React on unmount. Wrapping it in braces without a return would lose that cleanup.
  useEffect(drawerIsThere, []);
  // One element used in two headers; React mounts a separate button in each place.
  const options = <IconButton icon="ellipsis-horizontal" label={verbatim('Options')} color={colors.text} />;
  return (
    <>
      <Button
        title={verbatim(scrolled ? 'Scroll back up' : 'Scroll down')}
        kind="secondary"
        size="md"
        onPress={() => setScrolled(!scrolled)}
      />
      <Specimen title="A top-level screen with a large title" bare>
        <TabHeader title={verbatim('Chats')} scrolled={scrolled} />
        <Text testID="drawer" style={type.small}>
          {verbatim(`The drawer is ${drawerOpen ? 'open' : 'closed'}.`)}
        </Text>
        {drawerOpen ? (
          <Button title={verbatim('Close the drawer')} kind="ghost" size="sm" onPress={closeDrawer} />
        ) : null}
      </Specimen>
      <Specimen title="Without one, and with buttons of its own" bare>
        <TabHeader title={verbatim('Calendar')} largeTitle={false} scrolled={scrolled} right={options} />
        <TabHeader titleNode={<MorvaneLogo size={15} />} largeTitle={false} right={null} />
      </Specimen>
      <Specimen title="A pushed screen" bare>
        <ScreenHeader title={verbatim('Places and timing')} fallback="/" />
        <ScreenHeader title={verbatim('Large title')} fallback="/" largeTitle scrolled={scrolled} />
        <ScreenHeader
          title={verbatim('A name that somebody made far too long for a phone')}
          fallback="/"
          surface={colors.surface}
          right={
            <>
              {options}
              <IconButton icon="share-outline" label={verbatim('Share')} color={colors.text} />
            </>
          }
        />
      </Specimen>
      <Specimen title="Under a status bar, with and without a header" bare>
        <SafeAreaInsetsContext value={NOTCH}>
          <ScreenHeader title={verbatim('Trip to Porto')} fallback="/" surface={colors.surface} />
          <View style={{ height: 88, backgroundColor: colors.surface3 }}>
            <StatusBarScrim scrolled={scrolled} />
          </View>
        </SafeAreaInsetsContext>
      </Specimen>
    </>
  );
}
