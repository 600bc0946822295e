import type { LocationPurpose } from '@ruvo/client/results/card-kind';
import { Text } from '#/design/text/Text';
import { type } from '#/design/theme';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { UseLocation } from './UseLocation';

/** The assistant could do better if it knew where its user is. */
export const LocationAskCard = ({ purpose }: { purpose: LocationPurpose }) => (
  <ResultCard
    icon="locate-outline"
    title="Share your location?"
    subtitle={
      purpose === 'maps' ? 'To start the route from where you are.' : 'For the weather where you are.'
    }
  >
    <Text style={type.small}>Your device asks first. Ruvo gets it once, rounded to about 100 m.</Text>
    <UseLocation purpose={purpose} />
  </ResultCard>
);
