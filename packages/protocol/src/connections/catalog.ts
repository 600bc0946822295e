// The outside services, in the order in which they are shown. App and server know them by the same ids.

import { ACCESS } from './access-options';
import type { CatalogEntry, ConnectKind, CredentialField } from './catalog-entry';
import { SITE_ACCOUNTS } from './site-accounts';

const service = (
  auth: ConnectKind,
  id: string,
  name: string,
  unlocks: string[],
  more?: Partial<CatalogEntry>,
): CatalogEntry => ({ id, name, icon: id, auth, unlocks, ...more });

const oauth = (
  id: string,
  name: string,
  unlocks: string | string[],
  scopes: string[] = [],
  more?: Partial<CatalogEntry>,
) => service('oauth', id, name, [unlocks].flat(), { scopes, ...ACCESS[id], requires: 'G-9', ...more });

const form = (
  id: string,
  name: string,
  unlocks: string | string[],
  fields: CredentialField[],
  more?: Partial<CatalogEntry>,
) => service('secret', id, name, [unlocks].flat(), { fields, ...more });

const open = (name: string, label: string): CredentialField => ({ name, label, secret: false });
const hidden = (name: string, label: string): CredentialField => ({ name, label, secret: true });

export const CONNECTIONS: readonly CatalogEntry[] = [
  oauth('google', 'Google', ['Gmail', 'Calendar', 'Drive'], [], { requires: 'G-5' }),
  oauth(
    'google_classroom',
    'Google Classroom',
    ['Classes, rosters and assignments', 'Student work from Drive', 'Send grades back'],
    [
      'classroom.courses.readonly',
      'classroom.rosters.readonly',
      'classroom.coursework.students',
      'classroom.coursework.me',
      'classroom.profile.emails',
      'drive.readonly',
    ],
    { icon: 'school', requires: 'G-5' },
  ),
  oauth('microsoft', 'Microsoft', ['Outlook', 'Calendar'], ['User.Read']),
  oauth('slack', 'Slack', 'Read channels and messages, post when you ask'),
  oauth('spotify', 'Spotify', 'Play and control your music', [
    'user-modify-playback-state',
    'user-read-playback-state',
  ]),
  oauth('github', 'GitHub', 'Repositories, issues and pull requests'),
  oauth('youtube', 'YouTube', 'Your subscriptions and playlists', ['youtube.readonly']),
  oauth('notion', 'Notion', 'Find, read and write pages'),
  oauth('discord', 'Discord', 'See your servers', ['identify', 'email', 'guilds']),
  oauth('dropbox', 'Dropbox', 'Find, read and save files'),
  oauth('linear', 'Linear', 'Issues and projects'),
  oauth('todoist', 'Todoist', 'Tasks and projects'),
  oauth('zoom', 'Zoom', 'Plan meetings and find recordings'),
  oauth('atlassian', 'Jira & Confluence', ['Jira issues', 'Confluence pages']),
  oauth('gitlab', 'GitLab', 'Repositories, issues and merge requests', ['api', 'read_user']),
  oauth('figma', 'Figma', 'Read designs and comments'),
  oauth('strava', 'Strava', 'Your activities and routes', ['read', 'activity:read_all', 'profile:read_all']),
  oauth('reddit', 'Reddit', 'Read and post'),
  oauth('box', 'Box', 'Find, read and save files'),
  oauth('asana', 'Asana', 'Tasks and projects'),
  oauth('x', 'X (Twitter)', 'Read and write posts'),
  oauth('airtable', 'Airtable', 'Read and edit your tables'),
  oauth('calendly', 'Calendly', 'Your bookings and free times'),
  oauth('hubspot', 'HubSpot', 'Contacts and deals', [
    'oauth',
    'crm.objects.contacts.read',
    'crm.objects.contacts.write',
    'crm.objects.deals.read',
  ]),
  oauth('oura', 'Oura', 'Your sleep, activity and heart rate', [
    'email',
    'personal',
    'daily',
    'heartrate',
    'workout',
    'session',
  ]),
  oauth('miro', 'Miro', 'Read and edit boards'),
  oauth('canva', 'Canva', 'Find and create designs', [
    'profile:read',
    'design:meta:read',
    'design:content:read',
    'asset:read',
    'folder:read',
  ]),
  form(
    'home_assistant',
    'Home Assistant',
    'Lights, heating and everything else at home',
    [open('url', 'Home Assistant URL (https, e.g. Nabu Casa)'), hidden('token', 'Long-lived access token')],
    { icon: 'home' },
  ),
  form('trello', 'Trello', 'Boards and cards', [
    hidden('api_key', 'Trello API key'),
    hidden('token', 'Trello token'),
  ]),
  form(
    'readwise',
    'Readwise',
    'Your highlights and saved articles',
    [hidden('token', 'Readwise access token')],
    { icon: 'book' },
  ),
  oauth('salesforce', 'Salesforce', 'Accounts, contacts and deals', [
    'api',
    'refresh_token',
    'openid',
    'email',
  ]),
  oauth('quickbooks', 'QuickBooks', 'Invoices, expenses and reports', [
    'com.intuit.quickbooks.accounting',
    'openid',
    'email',
  ]),
  oauth('xero', 'Xero', 'Invoices, payments and contacts'),
  oauth('pipedrive', 'Pipedrive', 'Deals and contacts'),
  oauth('mailchimp', 'Mailchimp', 'Campaigns and audiences'),
  oauth('intercom', 'Intercom', 'Customer conversations'),
  oauth('monday', 'monday.com', 'Boards and tasks'),
  oauth('clickup', 'ClickUp', 'Tasks and projects'),
  oauth('docusign', 'DocuSign', 'Send documents and follow signatures', ['signature', 'extended']),
  oauth('typeform', 'Typeform', 'Forms and their answers', [
    'accounts:read',
    'forms:read',
    'responses:read',
    'offline',
  ]),
  form(
    'sendgrid',
    'SendGrid',
    'Send e-mail and see how it arrives',
    [hidden('api_key', 'SendGrid API key')],
    { icon: 'mail' },
  ),
  form('stripe', 'Stripe (your business)', 'Payments, customers and payouts', [
    hidden('api_key', 'Restricted key (rk_…, read-only recommended) or secret key'),
  ]),
  service(
    'shop_install',
    'shopify',
    'Shopify',
    ['Run your whole store from chat: products, orders, customers, discounts, inventory, analytics, content'],
    { scopes: [], requires: 'G-9' },
  ),
  form('zendesk', 'Zendesk', 'Support tickets', [
    open('subdomain', 'Zendesk subdomain (yourcompany)'),
    open('email', 'Agent email'),
    hidden('token', 'API token'),
  ]),
  form('twilio', 'Twilio', 'Send text messages', [
    open('account_sid', 'Account SID'),
    hidden('token', 'Auth token'),
  ]),
  service('telegram_bot', 'telegram', 'Telegram', ['Chat with Ruvo on Telegram']),
  service('qr_link', 'whatsapp', 'WhatsApp', [
    'Read your chats, send when you ask',
    'Chat with Ruvo in "Message yourself"',
  ]),
  service(
    'qr_link',
    'telegram_account',
    'Telegram account',
    ['Read your Telegram chats, send when you ask'],
    { icon: 'telegram', requires: 'TELEGRAM_API_ID' },
  ),
  service('qr_link', 'signal', 'Signal', ['Read and send Signal messages']),
  form(
    'canvas',
    'Canvas',
    ['Courses, rosters and assignments', 'Send grades and comments back'],
    [open('domain', 'Canvas address (yourschool.instructure.com)'), hidden('token', 'Access token')],
    {
      help: "In Canvas open Account → Settings, scroll to Approved Integrations and click + New Access Token. Give it a purpose (Ruvo AI) and copy the token here with your school's Canvas address.",
    },
  ),
  form('duffel', 'Duffel', 'Search and book flights', [hidden('api_key', 'Duffel access token')], {
    icon: 'plane',
    help: 'Duffel dashboard → Developers → Access tokens (starts with duffel_test_ or duffel_live_).',
  }),
  ...SITE_ACCOUNTS,
  service('paste_token', 'claude_code', 'Claude Code', ['Use your own Claude Code for coding tasks'], {
    icon: 'claude',
    fields: [hidden('token', 'Token from `claude setup-token` or an Anthropic API key')],
  }),
  service('device_code', 'codex', 'Codex', ['Use your own Codex (ChatGPT) for coding tasks'], {
    icon: 'openai',
  }),
  form(
    'site_logins',
    'Saved site logins',
    'Ruvo signs in to sites for you',
    [open('site', 'Website'), open('username', 'Username or email'), hidden('password', 'Password')],
    { icon: 'key' },
  ),
  form(
    'custom_api',
    'Custom API',
    'Any https API you hold a key for',
    [
      open('name', 'Name (what to call it)'),
      open('base_url', 'Base URL (https://api.example.com/v1)'),
      open('header', 'Auth header template, e.g. Authorization: Bearer {secret}'),
      hidden('api_key', 'API key or token'),
    ],
    {
      icon: 'api',
      help: "Ruvo sends the key only to that base URL's host, inside the header you give; {secret} is replaced by the key. Ruvo tests it with one GET request.",
    },
  ),
  service('device_only', 'payment_methods', 'Payment methods', ['Pay with approval'], { icon: 'card' }),
  service('node_pair', 'computers', 'Computers', ['Run tasks on your Mac or PC'], { icon: 'laptop' }),
  service('extension', 'chrome', 'Chrome', ['See and use your open tabs with your logins']),
  service('extension', 'safari', 'Safari', ['See and use your Safari tabs on your Mac']),
];

const byId = new Map(CONNECTIONS.map((entry) => [entry.id, entry]));

export const catalogEntry = (id: string) => byId.get(id);
