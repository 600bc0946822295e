import { fetch } from 'expo/fetch';
import { failingAsStandard } from './failing-as-standard';

/** The phone's HTTP client. Its answers arrive chunk by chunk. */
export const httpFetch = failingAsStandard(fetch);
