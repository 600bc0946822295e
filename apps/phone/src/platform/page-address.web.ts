/**
 * The full address, with query and hash, read anew at each call.
 */
export const pageAddress = () => location.href;
