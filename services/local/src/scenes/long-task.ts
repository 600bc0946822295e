import type { Ask } from '../approvals';
import type { Reply } from '../reply';
import { settingsOf } from '../settings';
import { inZone } from '../time/in-zone';
import type { Scene } from './scene';

export const longTask: Scene = {
  cue: 'long task',
  shows: 'a plan, some thirty steps of every kind, and two questions for you',
  play: async (ruvo) => {
    await ruvo.think(
      'First find out what is wrong, then change it where the site is built, and look at the result.',
    );
    await ruvo.use('todo', { todos: PLAN }, { ok: true });
    for (const fact of KNOWN) ruvo.learn(CAFE, fact);
    await ruvo.use('memory', { action: 'list' }, { entries: KNOWN });
    await lookAround(ruvo);

    await ruvo.say(
      'The website still shows the winter hours. They come from a file of the site, so I change them there.',
    );
    await settle(ruvo, 1);
    await change(ruvo);

    await ruvo.say('The new hours are in. Now they have to go out.');
    await settle(ruvo, 2);
    const published = await publish(ruvo);
    await settle(ruvo, 3, published);
    const told = await tellMaria(ruvo);
    await settle(ruvo, 4, told);

    await ruvo.remember(CAFE, 'The café is open until 20:00 from May to September.');
    const tz = settingsOf(ruvo.account).timeZone ?? undefined;
    await ruvo.automate({
      name: 'Back to winter hours',
      kind: 'agent',
      trigger: { type: 'at', at: inZone(tz, endOfSummer), tz },
      action: { prompt: 'Change the opening hours of Café Olímpia back: it closes at 18:00.' },
    });
    const outcome = published ? 'The summer hours are online' : 'The summer hours are ready, but not online';
    const news = told ? 'Maria knows' : 'I wrote nothing to Maria';
    await ruvo.say(`${outcome}, and ${news}. On 30 September I’ll change them back.`);
  },
};

/** What the assistant knew before. */
const KNOWN = ['Runs Café Olímpia', 'Maria looks after the website'];
const CAFE = 'work/café';

/** The next 30 September, in the morning. */
function endOfSummer(): string {
  const day = new Date();
  day.setHours(9, 0, 0, 0);
  day.setMonth(8, 30);
  if (day.getTime() < Date.now()) day.setFullYear(day.getFullYear() + 1);
  return day.toISOString();
}

const PLAN = [
  'See what the website says',
  'Change the opening hours',
  'Publish the site',
  'Tell Maria about it',
].map((content, n) => ({ id: String(n + 1), content, status: n === 0 ? 'in_progress' : 'pending' }));

/** Ends one task of the plan and begins the next. */
function settle(ruvo: Reply, task: number, done = true) {
  const todos = [
    { id: String(task), status: done ? 'completed' : 'cancelled' },
    ...(task < PLAN.length ? [{ id: String(task + 1), status: 'in_progress' }] : []),
  ];
  return ruvo.use('todo', { merge: true, todos }, { ok: true });
}

const SITE = 'https://cafe-olimpia.example';

async function lookAround(ruvo: Reply) {
  const found = {
    title: 'Café Olímpia',
    url: `${SITE}/`,
    description: 'Coffee and cake by the river. Open until 18:00.',
  };
  await ruvo.use('web_search', { query: 'Café Olímpia opening hours' }, { results: [found, ELSEWHERE] });
  await ruvo.use(
    'web_extract',
    { urls: [found.url] },
    { results: [{ ...found, content: 'Open from 8:00 to 18:00, on Saturdays from 9:00 to 16:00.' }] },
  );
  await ruvo.use('user_browser_navigate', { url: found.url }, seen('Coffee and cake by the river'));
  await ruvo.use('user_browser_click', { selector: 'Opening hours' }, seen('Open until 18:00'));
  await ruvo.use('user_browser_scroll', { direction: 'down' }, seen('How to find us'));
}

const ELSEWHERE = {
  title: 'The ten best cafés by the river',
  url: 'https://city-guide.example/cafes',
  description: 'Number four: Café Olímpia, for its almond cake.',
};

/** What the browser returns, with a picture of the page. */
function seen(heading: string) {
  const page = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 480" font-family="sans-serif">
<rect width="640" height="480" fill="#fffaf2"/><rect width="640" height="64" fill="#0b5d4b"/>
<text x="32" y="41" fill="#fff" font-size="24" font-weight="700">Café Olímpia</text>
<text x="32" y="128" fill="#2b2118" font-size="30" font-weight="700">${heading}</text>
<rect x="32" y="160" width="576" height="220" rx="12" fill="#f0d6ad"/><circle cx="320" cy="270" r="64" fill="#a85b1c"/>
<rect x="32" y="408" width="180" height="40" rx="20" fill="#0b5d4b"/></svg>`;
  return {
    ok: true,
    url: `${SITE}/`,
    title: 'Café Olímpia',
    screenshot: `data:image/svg+xml;base64,${Buffer.from(page).toString('base64')}`,
  };
}

const PAGES = ['index', 'menu', 'hours', 'contact', 'events', 'about', 'jobs', 'press'];
const HOURS = 'site/data/hours.json';

async function change(ruvo: Reply) {
  await ruvo.use('search_files', { pattern: '18:00' }, { files: [HOURS] });
  for (const page of PAGES) {
    await ruvo.use('read_file', { path: `site/pages/${page}.md` }, { content: `# ${page}` });
  }
  await ruvo.edit(
    HOURS,
    `--- a/${HOURS}
+++ b/${HOURS}
@@ -1,3 +1,3 @@
 {
-  "until": "18:00"
+  "until": "20:00"
 }
`,
  );
  const build = { command: 'npm run build' };
  const missing = 'Error: Cannot find module ‘markdown’';
  await ruvo.use('terminal', build, { ok: false, exit_code: 1, cwd: '/opt/data/site', stderr: missing });
  await ruvo.use('terminal', { command: 'npm install' }, { exit_code: 0, stdout: 'added 214 packages' });
  const built = PAGES.map((page) => `built ${page}.html`).join('\n');
  await ruvo.use('terminal', build, { exit_code: 0, cwd: '/opt/data/site', stdout: `${built}\n` });
}

async function publish(ruvo: Reply) {
  const command = 'rsync -a dist/ cafe-olimpia.example:/var/www/';
  const ask = { tool_name: 'terminal', command, description: 'upload to another computer' };
  const published = await useIfAllowed(ruvo, ask, { command }, { exit_code: 0, stdout: 'sent 48 files' });
  if (published) await ruvo.use('user_browser_navigate', { url: `${SITE}/hours` }, seen('Open until 20:00'));
  return published;
}

function tellMaria(ruvo: Reply) {
  const text = 'Hi Maria, the summer hours are on the website now: we are open until 20:00.';
  // A message is no command.
  const ask = {
    tool_name: 'send_message',
    command: '',
    description: `Send Maria a message as you: “${text}”`,
  };
  return useIfAllowed(ruvo, ask, { to: 'Maria', text }, { ok: true });
}

/** Calls a tool that the person has to allow first. Returns whether they did. */
async function useIfAllowed(ruvo: Reply, ask: Required<Ask>, args: Record<string, string>, result: object) {
  let allowed = false;
  await ruvo.use(ask.tool_name, args, async () => {
    allowed = await ruvo.ask(ask);
    return allowed ? result : { ok: false, error: 'The user did not allow this.' };
  });
  return allowed;
}
