import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

export type IconName = ComponentProps<typeof Ionicons>['name'];

/** For names that come from elsewhere. */
export const isIconName = (name: string): name is IconName => Object.hasOwn(Ionicons.glyphMap, name);

interface IconProps {
  name: IconName;
  size: number;
  color: string;
  style?: StyleProp<TextStyle>;
}

/** Called once, at the start: without it the first icons would appear after the texts beside them. */
export const loadIcons = () => Ionicons.loadFont().catch(() => {});

/** An icon of the icon font. It says nothing to a screen reader: the control that holds it carries the label. */
export const Icon = (props: IconProps) => <Ionicons {...props} aria-hidden allowFontScaling={false} />;
