/** Only browsers show the app under an address. */
export const pageAddress = () => '';
