import { useEffect, useState } from 'react';
import { isScreenReaderOn, onScreenReaderChange } from '#/platform/screen-reader';

/** Whether a screen reader is on: it takes the touches, so that nothing can be held. */
export function useScreenReader(): boolean {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    let isHere = true;
    isScreenReaderOn().then(
      (on) => isHere && setOn(on),
      () => {},
    );
    const leave = onScreenReaderChange(setOn);
    return () => {
      isHere = false;
      leave();
    };
  }, []);
  return isOn;
}
