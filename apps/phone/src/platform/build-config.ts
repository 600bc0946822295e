/*
 * Hands on the options in Expo's `extra`, or none without it.
 */
import Constants from 'expo-constants';
import type { BuildOptions } from './build-options';

export const buildConfig: BuildOptions = Constants.expoConfig?.extra ?? {};
