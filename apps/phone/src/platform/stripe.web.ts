// The processor's screens are native. Its library breaks a browser's build by being in it.

const refuse = async (..._: unknown[]): Promise<never> => {
  throw new Error('Do this in the Ruvo app.');
};

export const addCardWithPaymentSheet: (..._: unknown[]) => Promise<'added' | 'cancelled'> = refuse;
export const stripeHandleNextAction: (..._: unknown[]) => Promise<void> = refuse;
export const takeStripeReturn = (_link: string) => false;
export const forgetStripeCustomer = async () => {};
