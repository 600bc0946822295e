import { OstrelApiError } from '@ruvo/client/calls/errors';

/** The system tells a server's refusal in a sentence for programmers. */
export function refusalIn(error: unknown) {
  const status = Number(/has status: (\d{3})/.exec(String(error))?.[1]);
  return status ? new OstrelApiError(status, `http_${status}`, 'Request failed') : undefined;
}
