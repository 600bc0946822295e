/*
 * Runs the static checks and exits with 1 unless they pass.
 */
import { ensurePackages } from './lib/setup.mjs';
import { staticChecks } from './lib/static-checks.mjs';

ensurePackages();
process.exitCode = (await staticChecks()) ? 0 : 1;
