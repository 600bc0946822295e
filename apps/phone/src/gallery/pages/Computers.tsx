/*
 * Shows a card for each state a computer can be in here, and a sheet that asks whether it may
 * carry out an action. The buttons at the top choose which sample the sheet shows. An answer is
 * played out locally: allowing fails after a moment, refusing closes the sheet. The cards are
 * built from constants and don't react to the sheet.
 */
import type { NodeApproval } from '@ruvo/client/account/account-types';
import type { Computer, ComputerStatus } from '@ruvo/client/computers/computer';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { NodeApprovalSheet } from '#/features/computers/actions/NodeApprovalSheet';
import { ComputerCard } from '#/features/computers/card/ComputerCard';
import { Specimen } from '#/gallery/Specimen';

/**
 * The base that mac() completes each partial status with, so a state below names only what
 * differs.
 */
const READY: ComputerStatus = {
  installed: true,
  ready: true,
  permissions: { accessibility: true, screen_recording: true },
  apps: 3,
  approval: true,
};
/**
 * Leaving out the status keeps computer_status undefined, while an empty object gives the full
 * READY status; mac() and mac({}) are thus different cases. The spread is shallow, so given
 * permissions replace the whole object: the stopped computer has no screen_recording entry at all.
 * The id is the JSON of the arguments, for example '[{},{}]' for mac({}), so different samples get
 * different ids.
 */
const mac = (status?: Partial<ComputerStatus>, more: Partial<Computer> = {}): Computer => ({
  id: JSON.stringify([status, more]),
  name: 'Studio',
  os: 'macos',
  online: true,
  version: '0.4.1',
  computer_status: status && { ...READY, ...status },
  ...more,
});

const ACTION: NodeApproval = {
  id: 'a',
  nodeId: 'studio',
  nodeName: 'Studio',
  summary: 'Open Notes and read the list “Boat”',
  label: 'Notes, read only',
  nonce: 'n'.repeat(16),
  expiresAt: 0,
};
const LONG_NAME = 'The old computer in the attic that runs the backups';
/**
 * The repeated title is 20 characters long and appears 20 times, which puts 400 characters into
 * the summary to try the layout with.
 */
const LONG: NodeApproval = {
  ...ACTION,
  id: 'b',
  nodeName: LONG_NAME,
  summary: `Move ${'“Summer in Lisbon”, '.repeat(20)}and everything beside them to the trash`,
};

/**
 * What a card needs besides its title. When they are left out, the page passes null for why and an
 * empty list for approvals.
 */
interface Shown {
  computer: Computer;
  why?: string;
  approvals?: NodeApproval[];
}

/**
 * The keys become the titles and React keys of the specimens, shown in the order written here.
 */
const STATES: Record<string, Shown> = {
  'Ready, and asks': { computer: mac({}), approvals: [ACTION, LONG] },
  'Ready, and works without asking': {
    computer: mac({ approval: false, apps: 1 }, { screen: { holder: 'ruvo' } }),
  },
  Stopped: { computer: mac({ stopped: true, ready: false, permissions: { accessibility: false } }) },
  'Permissions are missing': {
    computer: mac({ ready: false, permissions: { accessibility: false, screen_recording: false } }),
  },
  'No apps': { computer: mac({ ready: false, apps: 0 }) },
  'Not set up': { computer: mac({ ready: false, installed: false, apps: 0 }, { app_version: '2.3.0' }) },
  'Away, with a long name': {
    computer: mac({}, { name: LONG_NAME, online: false, last_seen: '2026-03-04T05:06:07Z' }),
  },
  'Its app is too old': { computer: mac() },
  'No app': {
    computer: mac(undefined, { computer_control_supported: false }),
    why: "Can't run Ruvo: it needs the Ruvo AI app.",
  },
  'Files and commands only': { computer: mac(undefined, { name: 'Desk', os: 'windows' }) },
};

const SHEETS = {
  'An action': ACTION,
  'A long one': LONG,
  'Of a computer that is too old': { ...ACTION, nonce: '' },
};
/**
 * 'In a browser' isn't a sample of its own: it shows the ordinary action with a reason why it
 * can't be confirmed there.
 */
type SheetName = keyof typeof SHEETS | 'In a browser';

const aMoment = () => new Promise((resolve) => setTimeout(resolve, 800));

export function Computers() {
  // Says whether the sheet is open and under which name; undefined closes it.
  const [open, setOpen] = useState<SheetName>();
  // Kept apart from the open name, so the sheet still has its content after closing has set that
  // name to undefined.
  const [approval, setApproval] = useState(ACTION);
  const names: SheetName[] = ['An action', 'A long one', 'Of a computer that is too old', 'In a browser'];
  return (
    <>
      <Specimen title="What a computer wants to do" across>
        {names.map((name) => (
          <Button
            key={name}
            kind="secondary"
            size="md"
            title={verbatim(name)}
            onPress={() => {
              // The browser case has no entry in SHEETS, so it must be singled out before the
              // lookup; the check also narrows the name to a key of SHEETS.
              setApproval(name === 'In a browser' ? ACTION : SHEETS[name]);
              setOpen(name);
            }}
          />
        ))}
      </Specimen>
      {Object.entries(STATES).map(([title, { computer, why = null, approvals = [] }]) => (
        <Specimen key={title} title={title} bare>
          <ComputerCard computer={computer} why={why} approvals={approvals} />
        </Specimen>
      ))}
      <NodeApprovalSheet
        open={open !== undefined}
        approval={approval}
        secondsLeft={42}
        noProof={
          open === 'In a browser' ? "Do this in the Ruvo app: a browser can't check that it's you." : null
        }
        onAnswer={async (_, allow) => {
          // Waits 800 milliseconds for either answer, so the sheet's waiting state can be seen.
          await aMoment();
          // Allowing ends in an error before the sheet is told to close, so it stays open and can
          // show the failure. Refusing goes on, closes it and resolves to false.
          if (allow) throw new Error('Cancelled.');
          setOpen(undefined);
          return false;
        }}
        onLater={() => setOpen(undefined)}
      />
    </>
  );
}
