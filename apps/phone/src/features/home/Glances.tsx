/*
 * Puts up to two tiles on the home screen: one while the inbox count is above zero, which leads to
 * the inbox, and one while the instance's tone is anything but 'ok'. With neither it renders null,
 * so the column around it has no empty box to space out. It takes no props, so memo lets Home's
 * renders pass it by, and only the store and the instance view bring it up to date.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { goToPlace } from '#/design/headers/go-to-place';
import { Tile } from '#/design/surfaces/Tile';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { trn } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { inboxCount } from '#/state/account/selectors';
import { useInstanceView } from './useInstanceView';

/** What needs the user, and how their own instance is when it doesn't simply run. */
export const Glances = memo(() => {
  const count = useStore(inboxCount);
  const { tone, title, subtitle } = useInstanceView();
  if (count === 0 && tone === 'ok') return null;
  return (
    <View style={{ gap: space(2) }}>
      {count > 0 ? (
        <Tile
          dot
          glyph="bell"
          title={verbatim(trn(count, 'one:{n} item needs you|other:{n} items need you'))}
          subtitle="Approvals, credential requests and connections"
          onPress={() => goToPlace('/inbox')}
        />
      ) : null}
      {tone === 'ok' ? null : <Tile glyph="sparkle" title={title} subtitle={subtitle ?? undefined} />}
    </View>
  );
});
