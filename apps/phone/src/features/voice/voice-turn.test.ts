import { expect, test } from 'vitest';
import { isVoiceMessage, toVoiceTurn } from './voice-turn';

const turn = (text: string, lang = 'en-US', approvalPending = false) => {
  const result = toVoiceTurn(text, { approvalPending, lang });
  return result.ok ? result.message : result.reason;
};

test.each([
  ["  what's   the weather  ", "[voice] what's the weather"],
  ['[VOICE] hello', '[voice] hello'],
  ['[voice]', 'empty'],
  [' ', 'empty'],
  ['yes please', '[voice] yes please'],
  ["What's my confirmation number?", "[voice] What's my confirmation number?"],
  ['approvals', '[voice] approvals'],
  ['Okay!!', 'looks_like_approval'],
  ['Yes, send the mail', 'looks_like_approval'],
  ['Book it for Friday', 'looks_like_approval'],
  ['Can you confirm the time?', 'looks_like_approval'],
  ['I accept', 'looks_like_approval'],
])('"%s" becomes %s', (heard, result) => {
  expect(turn(heard)).toBe(result);
});

test('a waiting approval lets nothing through, whatever is said', () => {
  expect(turn('yes', 'en-US', true)).toBe('approval_pending');
  expect(turn('What is the weather?', 'en-US', true)).toBe('approval_pending');
});

test.each([
  ['de-AT', 'Mach das', 'Wie wird das Wetter in München?'],
  ['de-DE', 'Ja, buch den Flug', 'Buch mir einen Tisch für Freitag'],
  ['es-MX', 'Sí, hazlo', '¿Qué tiempo hace hoy?'],
  ['fr-FR', 'Vas-y', 'Quel temps fait-il ?'],
  ['fr-CA', 'D’accord.', 'Cherche un train pour Lyon'],
  ['de-DE', 'Okay, do it', 'Erinnere mich morgen'],
])('in %s "%s" approves nothing, and "%s" is sent', (lang, approval, question) => {
  expect(turn(approval, lang)).toBe('looks_like_approval');
  expect(turn(question, lang)).toBe(`[voice] ${question}`);
});

test('what nobody can judge waits for a hand', () => {
  expect(toVoiceTurn(' はい  どうぞ ', { approvalPending: false, lang: 'ja-JP' })).toMatchObject({
    ok: false,
    reason: 'unjudged',
    text: 'はい どうぞ',
  });
});

test('a message says that it was spoken', () => {
  expect([isVoiceMessage('[voice]hi'), isVoiceMessage('[Voice] hi')]).toEqual([true, false]);
});
