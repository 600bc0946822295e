// Import it before everything else: the phone then hears what tests say, and lives by their clock.
import { vi } from 'vitest';

vi.mock('#/platform/clock', () => import('./played-clock'));
vi.mock('#/platform/speech-recognition', () => import('./played-recognizer'));
vi.mock('#/platform/microphone', () => import('./played-recognizer'));
vi.mock('#/platform/foreground', () => import('#/state/testing/phone'));
