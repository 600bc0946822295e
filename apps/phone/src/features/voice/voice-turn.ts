// Spoken words become messages. Voice approves nothing: a room is full of voices, and a finger is its owner's.
import { isMereYes, looksLikeApproval } from './looks-like-approval';

/** How the message of somebody who spoke begins. */
const VOICE_PREFIX = '[voice] ';
const MARK = VOICE_PREFIX.trim();

export const isVoiceMessage = (text: string) => text.startsWith(MARK);

type VoiceTurnResult =
  | { ok: true; message: string }
  | {
      ok: false;
      reason: 'empty' | 'approval_pending' | 'looks_like_approval';
      hint: string;
      /** What says more than yes waits in the field, for a hand to send it. Where the microphone was, a second press sends. */
      text?: string;
    };

interface VoiceContext {
  /** Something waits for a yes. */
  approvalPending: boolean;
  /** What was spoken, such as "de-AT". */
  lang: string;
}

/** The message for what was heard, or why there is none. */
export function toVoiceTurn(transcript: string, { approvalPending, lang }: VoiceContext): VoiceTurnResult {
  const text = transcript
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/^\[voice\]\s*/i, '');
  if (!text) return { ok: false, reason: 'empty', hint: "I didn't catch that." };
  const kept = isMereYes(text, lang) ? {} : { text };
  if (approvalPending) {
    const hint = "An approval is waiting. Voice can't approve: hold the Approve button.";
    return { ok: false, reason: 'approval_pending', hint, ...kept };
  }
  if (looksLikeApproval(text, lang)) {
    const hint = "Voice can't approve anything. Hold the Approve button instead.";
    return { ok: false, reason: 'looks_like_approval', hint, ...kept };
  }
  return { ok: true, message: `${VOICE_PREFIX}${text}` };
}
