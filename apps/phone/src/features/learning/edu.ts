import { eduApi } from '@ruvo/client/learning/edu-api';
import { ostrel } from '#/state/connection/ostrel';

/** The education service, as whoever is signed in. */
export const edu = eduApi(ostrel);
