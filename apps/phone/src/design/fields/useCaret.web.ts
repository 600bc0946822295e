import { type RefObject, useLayoutEffect } from 'react';

/**
 * Browsers move the caret to the end of a text that is changed for its writer, as when dictated words arrive. This keeps it
 * between the same letters. And in a field that comes with a text and is focused at once, it waits at the end.
 */
export function useCaret(field: RefObject<unknown>, text: string | undefined) {
  useLayoutEffect(() => {
    const area = areaOf(field);
    if (area && area === document.activeElement) area.setSelectionRange(area.value.length, area.value.length);
  }, [field]);

  const area = areaOf(field);
  const isInUse = area !== null && area === document.activeElement;
  // Read while drawing: afterwards the text is another.
  const before = isInUse ? area.value : text;
  const selection = isInUse ? [area.selectionStart, area.selectionEnd] : [];

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caret moves with the text only.
  useLayoutEffect(() => {
    if (!area || text === undefined || before === undefined || text === before) return;
    const [start = 0, end = start] = selection.map((at) => {
      const rest = before.slice(at);
      if (text.endsWith(rest)) return text.length - rest.length;
      return text.startsWith(before.slice(0, at)) ? at : text.length;
    });
    area.setSelectionRange(start, end);
  }, [text]);
}

const areaOf = ({ current }: RefObject<unknown>) => (current instanceof HTMLTextAreaElement ? current : null);
