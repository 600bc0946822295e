// Import it before everything else: the app then runs on the simulated phone.

import { vi } from 'vitest';

vi.mock('#/platform/build-config', () => import('./phone'));
vi.mock('#/platform/clock', () => import('./phone'));
vi.mock('#/platform/foreground', () => import('./phone'));
vi.mock('#/platform/http', () => import('./phone'));
vi.mock('#/platform/key-value-store', () => import('./phone'));
vi.mock('#/platform/network', () => import('./phone'));
vi.mock('#/platform/secure-store', () => import('./phone'));
