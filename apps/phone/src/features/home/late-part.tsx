import { type ComponentType, useDeferredValue } from 'react';
import { lateModule } from '#/features/rich-text/late-module';

/** A part of the page that the first picture doesn't need: it comes right after that. */
export function latePart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const usePart = lateModule(load);
  return (props: Props) => {
    const Part = usePart(useDeferredValue(true, false));
    return Part ? <Part {...props} /> : null;
  };
}
