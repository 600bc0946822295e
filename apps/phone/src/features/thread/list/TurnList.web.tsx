/*
 * Draws the turns in a plain list with the shared props, inside a frame whose style follows the
 * keyboard.
 */
import { LegendList } from '@legendapp/list/react-native';
import Animated from 'react-native-reanimated';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { listProps, type TurnListProps } from './list-props';

export const TurnList = (props: TurnListProps) => (
  <Animated.View style={[{ flex: 1 }, useShrunkByKeyboard()]}>
    <LegendList {...listProps(props)} />
  </Animated.View>
);
