/*
 * Unfolds the details of tool steps, one specimen for each kind of tool, from commands and
 * searches to tools without a view of their own. DETAILS holds finished, failed and running steps,
 * which go to ToolDetail one by one. Browser steps take another path: browserFrames turns a list
 * of them into frames, and each frame is then drawn together with a small step made to match it.
 */
import { type BrowserStepFrame, browserFrames } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { ToolDetail } from '#/features/thread/steps/ToolDetail';
import { returned, toolStep } from '#/features/thread/steps/testing/tool-step';
import { PICTURE } from '#/gallery/page-picture';
import '#/gallery/pretended-features';
import { Specimen } from '#/gallery/Specimen';

/**
 * Has no space to break at, and is used for a path, a title, a description and a memory entry.
 */
const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung';

/**
 * Each entry is a title followed by any number of steps, which StepDetails takes apart in the same
 * way. Steps without a result are here on purpose: a running command has none yet, and one step
 * has null for its arguments. The long listing mixes file names with Arabic, so both directions
 * meet on one line, from lecture-1.mov to lecture-40.mov. The address made from LONG takes 40
 * characters, which ends just before the first umlaut and stays below the 63 that a part of a host
 * name may have.
 */
const DETAILS: [title: string, ...steps: ToolStep[]][] = [
  [
    'Commands',
    toolStep(
      'terminal',
      { command: 'npm test' },
      returned({ exit_code: 0, stdout: '48 passed\n', cwd: '/opt/data/site', duration_ms: 4200 }),
    ),
    toolStep(
      'terminal',
      { command: 'python sample.py --error 0.05' },
      {
        status: 'failed',
        ...returned({ exit_code: 1, stderr: 'ModuleNotFoundError: No module named ‘scipy’' }),
      },
    ),
    toolStep('terminal', { command: 'convert-videos lectures/ --format mpeg2' }, { status: 'running' }),
    toolStep(
      'terminal',
      { command: `ls /opt/data/${LONG}` },
      returned({
        exit_code: 0,
        stdout: Array.from({ length: 40 }, (_, n) => `lecture-${n + 1}.mov    ملف ${n + 1}`).join('\n'),
      }),
    ),
  ],
  [
    'Search results',
    toolStep(
      'web_search',
      { query: 'sample size' },
      returned({
        results: [
          {
            title: 'How many answers does a survey need?',
            url: 'https://www.statistics.example/sample-size',
            description: 'The formula, with a worked example for small groups.',
          },
          { title: 'حجم العينة في الاستبيان', url: 'https://stats.example/ar' },
          { title: LONG, url: `https://${LONG.slice(0, 40)}.example/`, description: `${LONG} ${LONG}` },
        ],
      }),
    ),
  ],
  [
    'A page that was read',
    toolStep(
      'web_fetch',
      { url: 'https://statistics.example/' },
      returned({
        results: [
          {
            title: 'How many answers does a survey need?',
            url: 'https://www.statistics.example/sample-size',
            content:
              'The margin of error shrinks with the square root of the sample: four times as many answers halve it. For most surveys, 385 answers are enough for a margin of five per cent. For small groups, fewer will do, since each answer tells more about the whole.',
          },
        ],
      }),
    ),
  ],
  [
    'Memory',
    toolStep('memory', {}, returned({ entries: ['Lives in Graz', `Works at ${LONG}`, 'Has two cats'] })),
  ],
  [
    'Messages',
    toolStep('send_message', {
      to: 'Maria',
      text: 'The train leaves at 19:23 from platform 4. See you there!',
    }),
  ],
  [
    'A computer',
    toolStep('computer_use', {}, { result: { screenshotFile: 'f_sample', json: { node: 'Studio' } } }),
  ],
  [
    'Anything else',
    toolStep('github_issue', { title: 'Totals are a cent off', labels: ['bug'] }, returned({ ok: true })),
    toolStep(
      'read_file',
      { path: 'package.json' },
      returned({ lines: Array.from({ length: 20 }, (_, line) => `line ${line}`), text: 'x'.repeat(400) }),
    ),
    toolStep('clarify', null, { status: 'running' }),
  ],
];

/**
 * Worked out once when the module loads, from the steps as a whole, since browserFrames takes the
 * list and not single steps. The three differ in what they bring: an address, a picture, and the
 * name of a browser.
 */
const BROWSING = browserFrames([
  toolStep('browser_navigate', { url: 'https://www.cafe.example/' }),
  toolStep('browser_click', {}, { result: { images: [PICTURE] } }),
  toolStep('user_browser_click', { browser: 'safari' }),
]);

/**
 * ToolDetail wants a step beside the frame. This one borrows the frame's callId as its id, so both
 * speak of the same call; its tool is browser_click whatever the frame came from.
 */
const browserStep = (frame: BrowserStepFrame) => toolStep('browser_click', {}, { id: frame.callId });

/**
 * The step ids serve as keys, so steps within one specimen need different ones. The second frame
 * is drawn again with onOpenBrowser, to compare it with and without that handler. slice(1, 2)
 * keeps it in an array, which is simply empty if there are fewer than two frames.
 */
export const StepDetails = () => (
  <>
    {DETAILS.map(([title, ...steps]) => (
      <Specimen key={title} title={title} bare>
        {steps.map((step) => (
          <ToolDetail key={step.id} c={step} />
        ))}
      </Specimen>
    ))}
    <Specimen title="Browsers" bare>
      {BROWSING.map((frame) => (
        <ToolDetail key={frame.callId} c={browserStep(frame)} frame={frame} />
      ))}
      {BROWSING.slice(1, 2).map((frame) => (
        <ToolDetail key={frame.callId} c={browserStep(frame)} frame={frame} onOpenBrowser={() => {}} />
      ))}
    </Specimen>
  </>
);
