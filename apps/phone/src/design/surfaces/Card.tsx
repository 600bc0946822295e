import { Children, Fragment, isValidElement, type PropsWithChildren, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { colors, depth, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { Row, type RowProps } from './Row';
import { SwitchRow } from './SwitchRow';

interface CardProps extends PropsWithChildren {
  /** For cards that lie on another surface. */
  raised?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Entry {
  key: string;
  child: ReactNode;
}

/** The children as one list, with fragments replaced by what they hold. */
function entriesOf(children: ReactNode, path = ''): Entry[] {
  return Children.toArray(children).flatMap((child, position) => {
    const key = `${path}/${isValidElement(child) ? child.key : position}`;
    if (isValidElement<PropsWithChildren>(child) && child.type === Fragment) {
      return entriesOf(child.props.children, key);
    }
    return child === '' ? [] : [{ key, child }];
  });
}

const asRow = (child: ReactNode) =>
  isValidElement<RowProps>(child) && (child.type === Row || child.type === SwitchRow) ? child : undefined;

/**
 * A surface for content. It draws separators between the `Row`s and `SwitchRow`s that are its own children. Any other
 * component that wraps a `Row` gets none: write a function that returns a `Row` instead.
 */
export function Card({ children, raised = false, style, testID }: CardProps) {
  const entries = entriesOf(children);
  const rowsOnly = entries.length > 0 && entries.every(({ child }) => asRow(child));
  return (
    <View testID={testID} style={[styles.card, raised && styles.raised, rowsOnly && styles.rowsOnly, style]}>
      {entries.map(({ key, child }, index) => {
        const row = asRow(entries[index - 1]?.child) && asRow(child);
        return (
          <Fragment key={key}>
            {row ? (
              <Separator indented={Boolean(row.props.icon || row.props.glyph || row.props.leading)} />
            ) : null}
            {child}
          </Fragment>
        );
      })}
    </View>
  );
}

export const Group = Card;

/** A hairline between two rows; indented, it begins under the text of a row with an icon. */
export const Separator = ({ indented }: { indented: boolean }) => (
  <View style={[styles.separator, indented && styles.indented]} />
);

const styles = themed(() =>
  StyleSheet.create({
    card: { padding: space(4), borderRadius: radius.lg, backgroundColor: colors.surface, ...depth.e1 },
    raised: { backgroundColor: colors.float },
    rowsOnly: { paddingVertical: 0 },
    separator: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
    indented: { marginStart: 44 },
  }),
);
