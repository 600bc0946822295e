import { fetch } from 'expo/fetch';
import { withStandardErrors } from './standard-errors';

/** The phone's HTTP client. Its answers arrive chunk by chunk. */
export const httpFetch = withStandardErrors(fetch);
