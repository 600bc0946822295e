/** What was fixed when the app was built. */
export interface BuildOptions {
  apiUrl?: string;
  edgeUrl?: string;
  /** Journeys through the app replace the voice and the card sheet by scripts. */
  e2e?: boolean;
  /** Cards of a simulated processor can be added: the server that serves the page says so. */
  testCards?: boolean;
  /** Push notifications may be offered on iOS. */
  iosPush?: boolean;
  /** Where problems can be reported by hand. */
  supportEmail?: string;
  /** Where people get a newer version of the app. */
  updateUrl?: string;
  termsUrl?: string;
  privacyUrl?: string;
  schoolsUrl?: string;
  /** Under this name Apple Pay knows the app. */
  appleMerchantId?: string;
}
