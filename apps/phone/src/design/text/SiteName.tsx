import type { StyleProp, TextStyle } from 'react-native';
import { cutAtStart } from './cut-at-start';
import { Text, type TextProps } from './Text';
import { verbatim } from './verbatim';

interface SiteNameProps extends Pick<TextProps, 'maxFontSizeMultiplier'> {
  children: string;
  style?: StyleProp<TextStyle>;
}

/** A site's name on one line. The end of a long one stays: whose it is stands there, and the rest is its owner's choice. */
export const SiteName = ({ children, style, ...rest }: SiteNameProps) => (
  <Text {...rest} numberOfLines={1} ellipsizeMode="head" style={[style, cutAtStart()]}>
    {verbatim(`\u2066${children}\u2069`)}
  </Text>
);
