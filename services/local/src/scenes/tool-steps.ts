/*
 * Plays a row of tool calls with scripted results: a search, a look at its first hit, a command
 * that fails, an install and the same command once more. Each step is awaited, so the failure
 * comes before the install that explains the second try.
 */
import type { Scene } from './scene';

export const toolSteps: Scene = {
  cue: 'tool steps',
  shows: 'searching, reading, and a command that fails before it works',
  play: async (ruvo) => {
    await ruvo.think('First see what others measured, then measure it here.');
    await ruvo.say('I’ll look up how large the sample should be and then run the numbers.');
    await ruvo.use('web_search', { query: 'sample size survey 95% confidence' }, { results: HITS });
    await ruvo.use(
      'web_fetch',
      { url: HITS[0].url },
      { title: HITS[0].title, text: 'n = z² · p · (1 − p) / e²' },
    );
    await ruvo.say('The formula is simple enough. Let me try it on your numbers.');
    // `ok: false` marks the step as failed. The steps that work leave `ok` out.
    await ruvo.use(
      'terminal',
      { command: 'python sample.py --error 0.05' },
      { ok: false, exit_code: 1, stderr: 'ModuleNotFoundError: No module named ‘scipy’' },
    );
    // Here the result comes from a function, which can report progress first. It takes about 3 ×
    // 500 = 1500 ms and ends with the returned result, not with a report of 100.
    await ruvo.use('terminal', { command: 'pip install scipy' }, async (progress) => {
      for (const percent of [15, 40, 80]) {
        await ruvo.pause(500);
        progress(percent, 'Installing scipy');
      }
      return { exit_code: 0, stdout: 'Successfully installed scipy' };
    });
    // This fits the formula above: 1.96² · 0.5 · 0.5 / 0.05² ≈ 384.2, rounded up to 385.
    await ruvo.use(
      'terminal',
      { command: 'python sample.py --error 0.05' },
      { exit_code: 0, stdout: 'needed answers: 385' },
    );
    await ruvo.say(
      'You need **385 answers** for a margin of error of 5 %. The first try failed because a package was missing; I installed it.',
    );
  },
};

/**
 * `as const` makes this a tuple, so `HITS[0]` is known to exist when the scene reads its url and
 * title.
 */
const HITS = [
  {
    title: 'How many answers does a survey need?',
    url: 'https://statistics.example/sample-size',
    description: 'The formula, with a worked example for small groups.',
  },
  {
    title: 'Sample size calculator',
    url: 'https://calculator.example/sample',
    description: 'Enter confidence and margin of error.',
  },
] as const;
