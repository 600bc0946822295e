import { type RefObject, useEffect, useLayoutEffect } from 'react';

function fit(area: HTMLTextAreaElement) {
  const around = area.parentElement;
  if (!around) return;
  const frame = area.offsetHeight - area.clientHeight;
  const { height } = around.style;
  // Nothing else may move meanwhile: a list that scrolls above the field would lose its place with every letter.
  around.style.height = `${around.offsetHeight}px`;
  // Only from below can be seen how little it needs.
  area.style.height = '0';
  area.style.height = `${area.scrollHeight + frame}px`;
  around.style.height = height;
}

/** A browser's text field keeps its height whatever is written in it, so one of several lines is fitted by hand. */
export function useGrowth(field: RefObject<unknown>, text: string | undefined) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text may need another height.
  useLayoutEffect(() => {
    if (field.current instanceof HTMLTextAreaElement) fit(field.current);
  }, [field, text]);

  useEffect(() => {
    const area = field.current;
    if (!(area instanceof HTMLTextAreaElement)) return;
    const refit = () => fit(area);
    let width = area.offsetWidth;
    const resized = new ResizeObserver(() => {
      if (area.offsetWidth === width) return;
      width = area.offsetWidth;
      // Observers may not resize what they watch.
      requestAnimationFrame(refit);
    });
    resized.observe(area);
    area.addEventListener('input', refit);
    return () => {
      resized.disconnect();
      area.removeEventListener('input', refit);
    };
  }, [field]);
}
