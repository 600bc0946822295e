// Notes which of the app's modules run before its first picture is there.
import { answers } from './host';

type Factory = (...values: unknown[]) => void;
type Define = (factory: Factory, id: number, needs: number[]) => void;

const started: number[] = [];
let isWaiting = true;

export const pictureIsThere = () => {
  isWaiting = false;
};

export function noteModules() {
  let define: Define | undefined;
  const noting: Define = (factory, id, needs) =>
    define?.(
      (...values) => {
        if (isWaiting) started.push(id);
        factory(...values);
      },
      id,
      needs,
    );
  // The bundle begins by putting there what its modules are defined with.
  Object.defineProperty(globalThis, '__d', {
    configurable: true,
    get: () => define && noting,
    set: (given: Define) => {
      define = given;
    },
  });
  answers.firstModules = () => started;
}
