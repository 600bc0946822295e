// Services without a programming interface of their own: the assistant signs in to their web sites.

import type { CatalogEntry } from './catalog-entry';

const site = (
  id: string,
  name: string,
  icon: string,
  unlock: string,
  hosts: string[],
  category: CatalogEntry['category'] = 'shopping',
): CatalogEntry => ({
  id,
  name,
  icon,
  auth: 'site_account',
  unlocks: [unlock],
  category,
  sites: hosts.map((host) => `https://${host}`),
  help: `Your sign-in is saved encrypted and filled only on ${hosts[0]?.replace(/^www\./, '')}; Ruvo never sees the password. Already signed in on your computer? Connect Chrome or Safari instead and Ruvo uses that.`,
});

/**
 * These texts are shared: each becomes the single item in `unlocks` of the entries that pass it,
 * so an edit to SHOP reaches every shop from amazon to wayfair that uses it. An entry with a use
 * of its own, such as ebay or instacart, passes its text directly.
 */
const SHOP = 'Find products, compare prices, track orders';
const FOOD = 'Order food, compare fees and ETAs';
const MARKET = 'Find listings and message sellers';
const RIDES = 'Compare rides and book one';
const HOMES = 'Find homes that fit you';
const STAYS = 'Find and book places to stay';

/**
 * A service has one entry however many domains it has: amazon is one id with eleven hosts.
 * Separate sign-in hosts, such as signin.ebay.com, are listed as well, because each host becomes
 * an origin of its own. A host does not identify an entry, as auth.uber.com stands under both
 * ubereats and uber. Keep ids to lower-case letters, digits and underscores, 40 at most, because
 * parseConnectLine reads no others. Only linkedin and instagram pass a category, so rides and
 * homes count as "shopping" too.
 */
export const SITE_ACCOUNTS: readonly CatalogEntry[] = [
  site('amazon', 'Amazon', 'cart', SHOP, [
    'www.amazon.com',
    'www.amazon.ca',
    'www.amazon.co.uk',
    'www.amazon.de',
    'www.amazon.fr',
    'www.amazon.it',
    'www.amazon.es',
    'www.amazon.co.jp',
    'www.amazon.com.au',
    'www.amazon.com.mx',
    'www.amazon.in',
  ]),
  site('walmart', 'Walmart', 'cart', SHOP, ['www.walmart.com', 'www.walmart.ca']),
  site('costco', 'Costco', 'cart', SHOP, ['www.costco.com', 'www.costco.ca']),
  site('bestbuy', 'Best Buy', 'cart', SHOP, ['www.bestbuy.com', 'www.bestbuy.ca']),
  site('target', 'Target', 'cart', SHOP, ['www.target.com']),
  site('ebay', 'eBay', 'cart', 'Search, watch and bid on items', [
    'www.ebay.com',
    'signin.ebay.com',
    'www.ebay.ca',
    'www.ebay.co.uk',
    'www.ebay.de',
  ]),
  site('etsy', 'Etsy', 'cart', SHOP, ['www.etsy.com']),
  site('aliexpress', 'AliExpress', 'cart', SHOP, ['www.aliexpress.com', 'login.aliexpress.com']),
  site('temu', 'Temu', 'cart', SHOP, ['www.temu.com']),
  site('ikea', 'IKEA', 'cart', SHOP, ['www.ikea.com']),
  site('homedepot', 'Home Depot', 'cart', SHOP, ['www.homedepot.com', 'www.homedepot.ca']),
  site('canadian_tire', 'Canadian Tire', 'cart', SHOP, ['www.canadiantire.ca']),
  site('newegg', 'Newegg', 'cart', SHOP, ['www.newegg.com', 'secure.newegg.com', 'www.newegg.ca']),
  site('wayfair', 'Wayfair', 'cart', SHOP, ['www.wayfair.com', 'www.wayfair.ca']),
  site('instacart', 'Instacart', 'basket', 'Fill a grocery cart and track the delivery', [
    'www.instacart.com',
    'www.instacart.ca',
  ]),
  site('ubereats', 'Uber Eats', 'food', FOOD, ['auth.uber.com', 'www.ubereats.com']),
  site('uber', 'Uber', 'car', RIDES, ['auth.uber.com', 'm.uber.com', 'www.uber.com']),
  site('lyft', 'Lyft', 'car', RIDES, ['www.lyft.com', 'account.lyft.com']),
  site('doordash', 'DoorDash', 'food', FOOD, ['www.doordash.com', 'identity.doordash.com']),
  site('skipthedishes', 'SkipTheDishes', 'food', FOOD, ['www.skipthedishes.com']),
  site('grubhub', 'Grubhub', 'food', FOOD, ['www.grubhub.com']),
  site('linkedin', 'LinkedIn', 'linkedin', 'Read your feed and messages', ['www.linkedin.com'], 'social'),
  site('instagram', 'Instagram', 'instagram', 'Read your feed and messages', ['www.instagram.com'], 'social'),
  site('facebook_marketplace', 'Facebook Marketplace', 'store', MARKET, [
    'www.facebook.com',
    'm.facebook.com',
  ]),
  site('kijiji', 'Kijiji', 'store', MARKET, ['www.kijiji.ca', 'id.kijiji.ca']),
  site('craigslist', 'Craigslist', 'store', MARKET, ['accounts.craigslist.org', 'www.craigslist.org']),
  site('offerup', 'OfferUp', 'store', MARKET, ['offerup.com']),
  site('autotrader', 'AutoTrader', 'car', 'Find cars and compare prices', [
    'www.autotrader.com',
    'www.autotrader.ca',
  ]),
  site('zillow', 'Zillow', 'home', HOMES, ['www.zillow.com']),
  site('realtor_ca', 'REALTOR.ca', 'home', HOMES, ['www.realtor.ca']),
  site('airbnb', 'Airbnb', 'home', STAYS, ['www.airbnb.com', 'www.airbnb.ca']),
  site('booking', 'Booking.com', 'home', STAYS, ['www.booking.com', 'account.booking.com']),
  site('expedia', 'Expedia', 'travel', 'Find and book flights, stays and cars', [
    'www.expedia.com',
    'www.expedia.ca',
  ]),
];
