/*
 * Gathers tool steps into groups as a chat shows them, at work and when done. The steps are made
 * once at the top and reused in several groups, some under new ids. The last group can be switched
 * between live and done by a button, to watch the change from one to the other.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { ToolGroup } from '#/features/thread/steps/ToolGroup';
import { returned, toolStep } from '#/features/thread/steps/testing/tool-step';
import { Specimen } from '#/gallery/Specimen';
import '#/gallery/pretended-features';

/**
 * A file name without a space, for a path that can't wrap between words.
 */
const LONG = 'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung.pdf';

const search = toolStep(
  'web_search',
  { query: 'night train to Hamburg' },
  returned({ results: [{ title: 'Night trains', url: 'https://trains.example/night' }] }),
);
const read = toolStep('web_fetch', { url: 'https://trains.example/night' });
const command = toolStep(
  'terminal',
  { command: 'npm test' },
  returned({ exit_code: 0, stdout: '48 passed' }),
);
/**
 * The status is set beside the result, since returned is given the output alone; the exit code of
 * 1 is part of that output.
 */
const failed = toolStep(
  'terminal',
  { command: 'python sample.py' },
  { status: 'failed', ...returned({ exit_code: 1, stderr: 'No module named ‘scipy’' }) },
);
/**
 * Shares the status 'failed' with the step above and differs by the stopped flag, so a view has to
 * look at both to tell them apart.
 */
const stopped = toolStep('read_file', { path: LONG }, { status: 'failed', stopped: true });
const remembered = toolStep('memory', {
  action: 'add',
  content: 'Prefers night trains, a lower berth and a window that opens.',
});
const reminder = toolStep('automation_create', { name: 'Book the way back' });
const computer = toolStep(
  'computer_use',
  { action: 'click', app: 'Numbers' },
  { result: { screenshotFile: 'f_sample' } },
);
const browsing = toolStep('browser_click', { selector: 'Book a table' }, { status: 'running' });
const installing = toolStep(
  'terminal',
  { command: 'pip install scipy' },
  { status: 'running', progress: { percent: 40, message: 'Installing scipy' } },
);

/**
 * What was decided about a command, found by the id of its step. The keys are read from the steps
 * themselves, so they follow whatever ids toolStep gives.
 */
const ANSWERED = new Map([
  [command.id, 'Allowed once'],
  [failed.id, 'Allowed automatically after 20 s'],
]);

/**
 * Copies steps under new ids, so that one step can appear in several groups without sharing its
 * id. With the name 'three', a step whose id is x becomes 'three x'. The originals stay as they
 * are.
 */
const again = (steps: (typeof search)[], name: string) =>
  steps.map((step) => ({ ...step, id: `${name} ${step.id}` }));

export function Steps() {
  // Drives the last group alone. Its steps are copied anew on every render, but under the same
  // name and so with the same ids, which lets the group recognise them when live changes.
  const [live, setLive] = useState(true);
  const open = () => {};
  return (
    <>
      <Specimen title="At work" bare>
        <ToolGroup live calls={[search, read, command, failed, installing]} answered={ANSWERED} />
        <ToolGroup live calls={[search, browsing]} onOpenBrowser={open} />
      </Specimen>
      <Specimen title="Done" bare>
        <ToolGroup calls={[read]} />
        <ToolGroup calls={[command]} answered={ANSWERED} />
        <ToolGroup calls={[failed]} answered={ANSWERED} />
        <ToolGroup calls={[stopped]} />
        <ToolGroup calls={[computer]} />
        <ToolGroup calls={again([search, read, command], 'three')} />
        <ToolGroup calls={again([search, failed, stopped, computer], 'four')} />
      </Specimen>
      <Specimen title="What stays in sight" bare>
        <ToolGroup calls={again([search, remembered, reminder], 'kept')} />
      </Specimen>
      <Specimen title="From work to done" bare>
        <ToolGroup live={live} calls={again([search, read, command, failed], 'ends')} answered={ANSWERED} />
        <Button
          kind="secondary"
          size="sm"
          title={verbatim(live ? 'End the turn' : 'Begin again')}
          onPress={() => setLive(!live)}
        />
      </Specimen>
    </>
  );
}
