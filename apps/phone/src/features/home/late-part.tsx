import { type ComponentType, useDeferredValue } from 'react';
import { placeFeatureParts } from '#/state/feature-parts';
import { lateModule } from '#/state/late-module';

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
