import { expect, it } from 'vitest';
import { type CodingEngineInput, chooseCodingEngine } from './coding-engine';

const both = { claudeCode: true, codex: true };
const onlyCodex = { claudeCode: false, codex: true };

it.each<[string, CodingEngineInput, object]>([
  ['nothing connected', { claudeCode: false, codex: false }, { engine: 'ostrel', needsChoice: false }],
  ['one tool', onlyCodex, { engine: 'codex', needsChoice: false }],
  [
    'one broken tool',
    { ...onlyCodex, broken: ['codex'] },
    { engine: 'ostrel', needsChoice: false, fallbackFrom: 'codex' },
  ],
  ['both, no default', both, { engine: 'claude_code', needsChoice: true }],
  ['both, one broken', { ...both, broken: ['claude_code'] }, { engine: 'codex', needsChoice: true }],
  ['the default', { ...both, saved: 'codex' }, { engine: 'codex', needsChoice: false }],
  [
    'a broken default',
    { ...both, saved: 'codex', broken: ['codex'] },
    { engine: 'claude_code', needsChoice: false, fallbackFrom: 'codex' },
  ],
  [
    'nothing but broken tools',
    { ...both, saved: 'codex', broken: ['codex', 'claude_code'] },
    { engine: 'ostrel', needsChoice: false, fallbackFrom: 'codex' },
  ],
  ['an override', { ...both, override: 'ostrel' }, { engine: 'ostrel', needsChoice: false }],
  [
    'an unusable override',
    { claudeCode: true, codex: false, override: 'codex' },
    { engine: 'claude_code', needsChoice: false },
  ],
])('with %s', (_, input, choice) => {
  expect(chooseCodingEngine(input)).toEqual(choice);
});
