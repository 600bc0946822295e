import { isRecord, parseJson } from '@ruvo/protocol/values/json-record';

/** A press on a card, with what the person had filled in. */
export interface UiAction {
  type: 'ui_action';
  card_id: string;
  version: number;
  action_id: string;
  label: string;
  values: Record<string, unknown>;
}

const CARD_LINE =
  /^\[card ([\w.:-]{1,64}) v(\d{1,6})\] user pressed "([^"\n]*)" \(([\w.:-]{1,40})\)(?: with (\{[\s\S]*\}))?$/;

/** Null for any other message. */
export function parseUiAction(text: string): UiAction | null {
  const [, card_id = '', version, label = '', action_id = '', filled = '{}'] =
    CARD_LINE.exec(text.trim()) ?? [];
  const values = parseJson(filled);
  if (!card_id || !isRecord(values)) return null;
  return { type: 'ui_action', card_id, version: Number(version), action_id, label, values };
}
