/*
 * Lays out placeholder rows with the real rows' `rowLayout`, and is one labelled element to screen
 * readers. It draws its own separators, since `Card` does so only between `Row`s and `SwitchRow`s.
 */
import { Fragment } from 'react';
import { View } from 'react-native';
import { Card, Separator } from '#/design/surfaces/Card';
import { rowLayout } from '#/design/surfaces/Row';
import { textOf } from '#/design/text/verbatim';
import { Skeleton } from './Skeleton';

interface SkeletonRowsProps {
  /**
   * At most 9: the upper bar narrows by 7% a row, from 60% to 4% in the ninth, and would then fall
   * below zero.
   */
  n?: number;
  /** What is going on, for screen readers. */
  label?: string;
}

/** A card of rows that are still loading. */
export const SkeletonRows = ({ n = 4, label = 'Loading' }: SkeletonRowsProps) => (
  <View accessible role="progressbar" aria-label={textOf(label)}>
    <Card style={{ paddingVertical: 0 }}>
      {Array.from({ length: n }, (_, i) => (
        <Fragment key={i}>
          {i > 0 ? <Separator indented /> : null}
          <View style={rowLayout}>
            <Skeleton width={32} height={32} />
            <View style={{ flex: 1, gap: 6 }}>
              <Skeleton width={`${60 - 7 * i}%`} height={12} />
              <Skeleton width={`${38 + 5 * i}%`} height={10} />
            </View>
          </View>
        </Fragment>
      ))}
    </Card>
  </View>
);
