/*
 * Builds the paths of a saved automation and of the form for a new one.
 */
import type { Href } from 'expo-router';

/**
 * The id is encoded, so that a slash or question mark in it can't split the path.
 */
export const automationPath = (id: string) => `/automations/${encodeURIComponent(id)}` as Href;
export const newAutomationPath = (template?: string) =>
  (template ? `/automations/new?template=${template}` : '/automations/new') as Href;
