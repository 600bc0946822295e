/*
 * Draws one row per person with a picture, a name, an optional detail and a coloured dot for
 * presence. The items are clamped first, and the number left out goes to the line below the list.
 * Each row also gets one spoken label put together from the same parts, so that the presence isn't
 * told by colour alone.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { Presence } from '@ruvo/protocol/live-cards/ui-words';
import { StyleSheet, View } from 'react-native';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { Avatar } from '#/design/work-kit/Avatar';
import { lt } from '#/i18n/live-texts';
import { look } from './card-look';
import { useClamped } from './clamp-items';
import { More } from './More';

/**
 * The check against Record makes the compiler ask for an entry here once a new presence is added.
 * The literal types let the colour names index the theme and the text names go to lt without a
 * cast.
 */
const PRESENCES = {
  online: { color: 'success', text: 'presenceOnline' },
  away: { color: 'warning', text: 'presenceAway' },
  busy: { color: 'danger', text: 'presenceBusy' },
  offline: { color: 'borderStrong', text: 'presenceOffline' },
} as const satisfies Record<Presence, object>;

/** People, and whether they are there. */
export function AvatarList({ n: { items } }: { n: NodeOf<'avatar_list'> }) {
  const { shown, rest } = useClamped(items);
  const lines = useMostLines(1);
  return (
    <View>
      {shown.map(({ name, detail, status }, index) => {
        // Stays undefined for a person without a status. The spoken label then has no presence,
        // and the dot isn't drawn.
        const presence = status && lt(PRESENCES[status].text);
        return (
          <View
            key={index}
            {...spokenAs(speak(verbatim(name), detail && verbatim(detail), presence && verbatim(presence)))}
            style={[look.line, styles.person, index > 0 && look.ruled]}
          >
            <Avatar name={name} />
            <View style={look.fill}>
              <Text numberOfLines={lines} style={look.title}>
                {verbatim(name)}
              </Text>
              {detail ? (
                <Text numberOfLines={lines} style={look.detail}>
                  {verbatim(detail)}
                </Text>
              ) : null}
            </View>
            {status ? (
              <View
                role="img"
                aria-label={textOf(verbatim(presence ?? ''))}
                style={[styles.dot, { backgroundColor: colors[PRESENCES[status].color] }]}
              />
            ) : null}
          </View>
        );
      })}
      <More n={rest} />
    </View>
  );
}

const styles = StyleSheet.create({
  person: { alignItems: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
