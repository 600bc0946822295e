// Finds the texts that no language has, also where `npm run check` can't: for the time before a release.
import { ensurePackages } from './lib/setup.mjs';

ensurePackages();
await import('./lib/find-texts.mjs');
