import type { Locator } from '@playwright/test';

declare global {
  interface Window {
    painted: Set<number>;
  }
}

/** Notes where an element stands, in points from the top, in every picture that the browser draws until the returned function is called. */
export async function watchPlaces(element: Locator): Promise<() => Promise<number[]>> {
  await element.evaluate((watched) => {
    const places = new Set<number>();
    window.painted = places;
    // What runs first after a picture was drawn sees what stands in it.
    const look = () => {
      if (window.painted !== places) return;
      scheduler.postTask(() => places.add(Math.round(watched.getBoundingClientRect().top)), {
        priority: 'user-blocking',
      });
      requestAnimationFrame(look);
    };
    look();
  });
  return () =>
    element.page().evaluate(() => {
      const places = [...window.painted];
      window.painted = new Set();
      return places;
    });
}
