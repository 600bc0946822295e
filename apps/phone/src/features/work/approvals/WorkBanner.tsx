/*
 * Shows the approval that the work store holds as its banner, above whatever page is open. One
 * effect governs its life: it vibrates and starts the countdown, or clears the banner at once if
 * the approvals are already open. The countdown, the close button and opening the request all end
 * it through `dismissBanner`, so the store alone decides whether there is one.
 */
import { toolLabel } from '@ruvo/client/organization/approval-words';
import { workPathFor } from '@ruvo/client/organization/work-links';
import { shownText } from '@ruvo/protocol/approvals/shown-command';
import { type Href, router, usePathname } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { haptic } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { IconTile } from '#/design/icons/IconTile';
import { DURATION, easeIn, easeOut, motion } from '#/design/motion/motion';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { dismissBanner, useWork } from '#/features/work/work-store';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';

const SHOWN_MS = 8000;

/** Floats over the app when something new waits for this member's approval. */
export function WorkBanner() {
  const approval = useWork((state) => state.banner);
  // True for the list and for a single request below it, since both paths begin this way.
  const isThere = usePathname().startsWith('/work/approvals');
  const id = approval?.id;
  // Depends on the id, not on the approval itself, so an update to the same request neither
  // vibrates again nor restarts the countdown. What `clock.after` returns is the effect's cleanup,
  // which ends the old countdown when another request takes over: one that arrives after 5 seconds
  // gets its own full 8, not the remaining 3.
  useEffect(() => {
    if (!id) return;
    if (isThere) return dismissBanner();
    void haptic.warn();
    return clock.after(SHOWN_MS, dismissBanner);
  }, [id, isThere]);
  const { top } = useSafeAreaInsets();

  const label = approval ? shownText(toolLabel(approval.tool)) : '';
  // A name of nothing but blanks is trimmed away and counts as missing, so the line then begins
  // with "A teammate".
  const about = joined(
    approval?.requesterName?.trim() ? shownText(approval.requesterName.trim()) : tr('A teammate'),
    label,
    approval?.tainted && tr('read outside content'),
  );
  // `id` belongs to this render, so it is still there after the banner is dismissed. If no path
  // can be made for the request, the list opens instead. `withAnchor` puts the navigator's anchor
  // screen beneath, so there is something to go back to.
  function open() {
    dismissBanner();
    router.navigate((workPathFor(`/work/approvals/${id}`) ?? '/work/approvals') as Href, {
      withAnchor: true,
    });
  }

  // The outer element stays when there is no banner, which leaves the leaving one a parent to
  // animate out of, and `box-none` lets touches beside the banner reach the page below. `isThere`
  // is checked here too, because the effect dismisses only after a render, and the banner would
  // flash up on the approvals pages until then.
  return (
    <Live pointerEvents="box-none" style={[styles.place, { top: top + space(2) }]}>
      {approval && !isThere ? (
        <Animated.View
          key={id}
          entering={motion(FadeInUp.duration(DURATION.slow).easing(easeOut))}
          exiting={motion(FadeOutUp.duration(DURATION.base).easing(easeIn))}
          style={styles.banner}
        >
          <Press
            haptic={false}
            accessibilityLabel={speak('Needs your approval', verbatim(label))}
            onPress={open}
            style={styles.press}
          >
            <IconTile
              icon={approval.tainted ? 'alert-circle-outline' : 'hand-left-outline'}
              color={approval.tainted ? colors.warnText : colors.accentStrong}
            />
            <View style={styles.texts}>
              <Text numberOfLines={1} style={styles.title}>
                Needs your approval
              </Text>
              <Text numberOfLines={1} style={type.caption}>
                {verbatim(about)}
              </Text>
            </View>
          </Press>
          <IconButton icon="close" label="Dismiss" size={32} onPress={dismissBanner} />
        </Animated.View>
      ) : null}
    </Live>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    place: { position: 'absolute', start: space(3), end: space(3), zIndex: 100 },
    banner: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      paddingEnd: space(3),
      borderRadius: radius.lg,
      backgroundColor: colors.float,
      ...depth.e2,
    },
    press: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space(3), padding: space(3) },
    texts: { flex: 1 },
    title: { ...type.ui, fontWeight: weight.medium },
  }),
);
