// A press on a card goes to the assistant as a message of its own, written and read here.

import { cutText } from '../values/cut-text';
import { isPlainRecord, type JsonRecord, parseJson } from '../values/json-record';
import { type CardValues, valuesText } from './card-values';

export interface UiAction {
  type: 'ui_action';
  card_id: string;
  version: number;
  action_id: string;
  label: string;
  /** What the person had filled in. */
  values: JsonRecord;
}

interface Press extends Omit<UiAction, 'type' | 'values'> {
  /** As `valuesToSend` gives them. */
  values: CardValues;
}

export function uiActionText({ card_id, version, action_id, label, values }: Press): string {
  const quoted = cutText(label.replace(/["\n\r]/g, "'"), 60);
  const line = `[card ${card_id} v${version}] user pressed "${quoted}" (${action_id})`;
  return values.size > 0 ? `${line} with ${valuesText(values)}` : line;
}

const CARD_LINE =
  /^\[card ([\w.:-]{1,64}) v(\d{1,6})\] user pressed "([^"\n]*)" \(([\w.:-]{1,40})\)(?: with (\{[\s\S]*\}))?$/;

/** Null for any other message. */
export function parseUiAction(text: string): UiAction | null {
  const [, card_id = '', version, label = '', action_id = '', filled = '{}'] =
    CARD_LINE.exec(text.trim()) ?? [];
  const values = card_id && parseJson(filled);
  if (!isPlainRecord(values)) return null;
  return { type: 'ui_action', card_id, version: Number(version), action_id, label, values };
}
