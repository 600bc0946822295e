/** The phone reads codes by itself. */
export const prepareQrReader = async (): Promise<void> => {};
