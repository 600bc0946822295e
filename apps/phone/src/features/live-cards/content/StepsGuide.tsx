import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { View } from 'react-native';
import { RoundMark } from '#/design/icons/RoundMark';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { CardPicture } from './CardPicture';

/** What to do, step by step. */
export const StepsGuide = ({ n: { steps } }: { n: NodeOf<'steps_guide'> }) => (
  <View style={look.lines}>
    {steps.map(({ title, detail, image }, index) => (
      <View key={index} style={look.line}>
        <FirstLine height={type.ui.lineHeight}>
          <RoundMark label={String(index + 1)}>{index + 1}</RoundMark>
        </FirstLine>
        <View style={[look.fill, { gap: space(2) }]}>
          <View {...spokenAs(speak(verbatim(title), detail && verbatim(detail)))}>
            <Text style={look.title}>{verbatim(title)}</Text>
            {detail ? <Text style={look.detail}>{verbatim(detail)}</Text> : null}
          </View>
          {image ? <CardPicture src={image} alt={title} /> : null}
        </View>
      </View>
    ))}
  </View>
);
