/*
 * Plays two purchases, each as a message, a payment request and a closing message. The amounts are
 * in minor units, and `routes` names the ways in which the merchant can be paid. Both scenes read
 * the account for one of their routes: the tickets take its email, the flight turns its name into
 * a passenger.
 */
import { type Account, firstNameOf } from '../world';
import type { Scene } from './scene';

export const tickets: Scene = {
  cue: 'buy tickets',
  shows: 'a purchase that waits for your approval',
  play: async (ruvo) => {
    await ruvo.say('There are two seats left in the fifth row. I’ve put them aside for you.');
    // The items have to add up to the amount: 2 × 3600 + 450 = 7650, which is 76.50 CAD.
    await ruvo.requestPayment({
      merchant: { name: 'Harbour Hall', domain: 'harbourhall.example.com' },
      purpose: 'Two tickets for the string quartet on Friday, row 5, seats 11 and 12',
      amountMinor: 7650,
      currency: 'CAD',
      items: [
        { name: 'Ticket, row 5', quantity: 2, unitAmountMinor: 3600 },
        { name: 'Booking fee', unitAmountMinor: 450 },
      ],
      routes: {
        networkToken: { networkBusinessProfile: 'profile_test_harbourhall' },
        merchantAccount: { account: ruvo.account.email },
      },
    });
    await ruvo.say('They’re yours once you approve the payment.');
  },
};

function passengerOf(account: Account) {
  // The family name is whatever follows the length of the first name, so `firstNameOf` has to
  // return the beginning of `account.name`. If it gives “Ana” for “Ana Reis”, “Reis” is left.
  const givenName = firstNameOf(account);
  // Whoever has one name has it twice, as airlines want it.
  const familyName = account.name.slice(givenName.length).trim() || givenName;
  return { givenName, familyName, bornOn: '1990-02-28' };
}

export const flight: Scene = {
  cue: 'book a flight',
  shows: 'a purchase in another currency, and above your spending limit',
  play: async (ruvo) => {
    await ruvo.say('The Friday evening flight is the cheapest that fits your weekend.');
    // Minor units again: 41 250 is 412.50 EUR.
    await ruvo.requestPayment({
      merchant: { name: 'Air Example' },
      purpose: 'A return flight from Toronto to Lisbon',
      amountMinor: 41_250,
      currency: 'EUR',
      routes: {
        merchantApi: {
          provider: 'duffel',
          reference: 'off_0000AExampleFlight',
          passengers: [passengerOf(ruvo.account)],
        },
        networkToken: { networkBusinessProfile: 'profile_test_airexample' },
      },
    });
    await ruvo.say('The airline holds this price for 15 minutes.');
  },
};
