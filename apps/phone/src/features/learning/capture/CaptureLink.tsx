import { captureRoute } from '@ruvo/protocol/learning/study-routes';
import { type Href, Redirect, useLocalSearchParams } from 'expo-router';

/** The short form of a link that a laptop shows. */
export function CaptureLink() {
  const { token = '' } = useLocalSearchParams<{ token: string }>();
  return <Redirect href={captureRoute(token) as Href} />;
}
