import Constants from 'expo-constants';
import type { BuildOptions } from './build-options';

/** A server may write its own addresses into the page that it serves, so that one build fits all. */
const page = globalThis as { ruvo?: Pick<BuildOptions, 'apiUrl' | 'edgeUrl' | 'testCards'> };

export const buildConfig: BuildOptions = { ...Constants.expoConfig?.extra, ...page.ruvo };
