/*
 * Shows the dock of the remote browser in its various states, from starting up to a closed page.
 * Each state is a short description that samplePane turns into the pane which the dock displays.
 */
import { useState } from 'react';
import { BrowserDock } from '#/features/remote-browser/dock/BrowserDock';
import { Specimen } from '#/gallery/Specimen';
import { type SampleBrowser, samplePane } from '#/gallery/sample-browser';

/**
 * What a description leaves out is up to samplePane. An empty tab, as for the closed page, still
 * counts as a tab, whereas "Starting" lists none at all. Among the several tabs, one has an empty
 * title and just an address to go by.
 */
const STATES: [title: string, browser: SampleBrowser][] = [
  ['At work', { streaming: true, pointer: true, tabs: [{ busy: true }] }],
  [
    'Handed over',
    {
      tabs: [
        {
          title: 'Sign in · Café Olímpia',
          handoff: { message: 'Please sign in with your own account. I don’t see what you type.', at: 1 },
        },
      ],
    },
  ],
  [
    'Several tabs, with long names',
    {
      tabs: [
        {
          title: 'Reservations for large parties on public holidays and the days before them',
          url: 'https://reservations.cafe-olimpia.example/large-parties/on-public-holidays?people=14&month=5',
          handoff: {
            message:
              'The café wants to know who pays the deposit for a party of fourteen. Please choose a card, confirm the terms of the house, and come back to me when the page says that the table is yours.',
            at: 1,
          },
        },
        { title: '', url: 'https://maps.example/route' },
        { title: 'Weather' },
      ],
    },
  ],
  ['The page was closed', { closes: true, tabs: [{}] }],
  ['Before the first picture', { pictures: false, streaming: true, tabs: [{ loading: true }] }],
  ['Starting', { streaming: true }],
];

/** The assistant's browser under a chat. */
export const RemoteBrowser = () =>
  STATES.map(([title, browser]) => (
    <Specimen key={title} title={title} bare>
      <Sample {...browser} />
    </Specimen>
  ));

/**
 * The props as a whole are the description, as the page spreads it into them.
 */
function Sample(browser: SampleBrowser) {
  // Made once per mount and then kept, so that a re-render doesn't hand the dock a new pane.
  const [pane] = useState(() => samplePane(browser));
  return <BrowserDock pane={pane} />;
}
