import { captureRoute } from '@ruvo/protocol/learning/study-routes';
import { type Href, Redirect } from 'expo-router';
import { useParams } from '#/features/shared/useParams';

/** The short form of a link that a laptop shows. */
export function CaptureLink() {
  const { token = '' } = useParams<{ token: string }>();
  return <Redirect href={captureRoute(token) as Href} />;
}
