import { type PropsWithChildren, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconTile } from '#/design/icons/IconTile';
import type { MarkProps } from '#/design/icons/Mark';
import { cardIn } from '#/design/motion/entrances';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';

interface AskCardProps extends MarkProps, PropsWithChildren {
  /** Names the question. */
  id: string;
  heading: string;
  /** What the helper is there for. */
  helper?: string;
  /** What is asked, for whoever hears it. */
  spoken: string;
}

/** The questions that were spoken. A list may take a card away and bring it back. */
const told = new Set<string>();

/** What somebody has to answer before a helper goes on. */
export function AskCard({ id, heading, helper, spoken, children, ...mark }: AskCardProps) {
  useEffect(() => {
    if (told.has(id)) return;
    told.add(id);
    announce(speak(heading, verbatim(helper ?? ''), verbatim(spoken)));
  }, [id, heading, helper, spoken]);
  return (
    <Animated.View entering={cardIn()}>
      <Card raised style={styles.card}>
        <View style={styles.head}>
          <IconTile {...mark} />
          <View style={styles.texts}>
            <CardTitle>{heading}</CardTitle>
            {helper ? <Text style={type.small}>{verbatim(helper)}</Text> : null}
          </View>
        </View>
        {children}
      </Card>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  head: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1 },
});
