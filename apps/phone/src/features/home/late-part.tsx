import { type ComponentType, useDeferredValue } from 'react';
import { lateModule } from '#/features/rich-text/late-module';
import { placeFeatureParts } from '#/state/feature-parts';

/** A hook for a part of the page that the first picture doesn't need: it comes right after that. */
export function lateView<T>(load: () => Promise<T>) {
  const useView = lateModule(async () => {
    const [view] = await Promise.all([load(), placeFeatureParts.get()?.()]);
    return view;
  });
  return () => useView(useDeferredValue(true, false));
}

/** The same as a component, for a part that has its place to itself. */
export function latePart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const usePart = lateView(load);
  return (props: Props) => {
    const Part = usePart();
    return Part ? <Part {...props} /> : null;
  };
}
