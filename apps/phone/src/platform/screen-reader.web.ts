/** Browsers keep it to themselves. */
export const isScreenReaderOn = async () => false;

export const onScreenReaderChange = (_listener: (on: boolean) => void) => () => {};
