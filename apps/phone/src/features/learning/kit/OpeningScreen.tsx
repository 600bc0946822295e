import type { ComponentProps } from 'react';
import { Screen } from '#/design/work-kit/Screen';
import { LearnHeader } from './LearnHeader';
import { Loaded } from './Loaded';

type OpeningScreenProps = Pick<ComponentProps<typeof LearnHeader>, 'title' | 'close'> &
  Pick<ComponentProps<typeof Loaded>, 'record'>;

/** Stands in for a screen until there is something to show on it. */
export const OpeningScreen = ({ record, ...header }: OpeningScreenProps) => (
  <Screen>
    <LearnHeader {...header} />
    <Loaded record={record}>{() => null}</Loaded>
  </Screen>
);
