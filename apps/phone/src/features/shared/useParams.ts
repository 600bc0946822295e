import { useRoute } from 'expo-router';

/**
 * What the screen was opened with, for texts in which there may be a "%". The router's own hook decodes them a second time, and
 * "50%50" would become "50P".
 */
export const useParams = <Params extends object>() => (useRoute().params ?? {}) as Params;
