/*
 * Shows the replay of an assistant's browser session from invented steps. Buttons open one of
 * three sheets: a full replay, one without pictures and an empty one. Below them the steps of the
 * full replay are turned into frames by browserFrames and drawn one by one, without a sheet.
 */
import { browserFrames } from '@ruvo/client/transcript/browser-steps';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { BrowserSheet } from '#/features/remote-browser/replay/BrowserSheet';
import { ReplayPage } from '#/features/remote-browser/replay/ReplayPage';
import { PICTURE } from '#/gallery/page-picture';
import { Specimen } from '#/gallery/Specimen';
import { browserStep } from '#/gallery/sample-browser';

const image = PICTURE;

/**
 * Steps in the order they happened. They vary in what they carry: a click with coordinates and one
 * without, a very long selector, and a last step that is still running and so has neither an end
 * nor a picture.
 */
const CALLS = [
  browserStep('browser_navigate', { url: 'https://cafe-olimpia.example/' }, { image }),
  browserStep('browser_click', { selector: 'Book a table', x: 980, y: 470 }, { image }),
  browserStep('browser_type', { selector: 'Name', text: 'Robin' }, { image }),
  browserStep('browser_type', { selector: 'Password', text: 'sunflower' }, { image }),
  browserStep('browser_press', { key: 'Enter' }, { image }),
  browserStep('browser_scroll', { direction: 'down' }, { image }),
  browserStep(
    'browser_click',
    { selector: 'Confirm the reservation for fourteen people on the terrace by the river' },
    { image },
  ),
  browserStep(
    'browser_navigate',
    { url: 'https://cafe-olimpia.example/thanks' },
    { status: 'running', endedAt: null },
  ),
];
/**
 * One step of the assistant and one with the user_ prefix, both without an image.
 */
const WITHOUT_PICTURES = [
  browserStep('browser_navigate', { url: 'https://cafe-olimpia.example/' }),
  browserStep('user_browser_click', { selector: 'Book a table' }),
];

/**
 * The title is the button's text, the React key and the name of the open sheet, so titles must
 * differ. The arrays are kept by reference, which the check for live relies on.
 */
const SHEETS = [
  ['A replay', CALLS],
  ['Without pictures', WITHOUT_PICTURES],
  ['Nothing to replay', []],
] as const;

/** What the assistant did in a browser, step by step. */
export function BrowserReplay() {
  // The title of the open sheet, or null for none; one value means that two can't be open at once.
  const [opened, setOpened] = useState<string | null>(null);
  // All three sheets stay mounted and merely get open or not. Only the one holding CALLS itself is
  // live, so the comparison must use the original array; the spread hands the sheet a copy, since
  // the constant's empty list is readonly.
  return (
    <>
      <Specimen title="The sheet" across>
        {SHEETS.map(([title]) => (
          <Button key={title} small title={verbatim(title)} onPress={() => setOpened(title)} />
        ))}
      </Specimen>
      {SHEETS.map(([title, calls]) => (
        <BrowserSheet
          key={title}
          open={opened === title}
          onClose={() => setOpened(null)}
          calls={[...calls]}
          focusId={null}
          live={calls === CALLS}
        />
      ))}
      <Specimen title="What a step shows on its page">
        {browserFrames(CALLS).map((step) => (
          <ReplayPage key={step.callId} step={step} />
        ))}
      </Specimen>
    </>
  );
}
