/*
 * Shows the controls around a chat (permission pills, model pills, computer chips, background
 * commands, origin badges and notice bars) in fixed and live states, without reaching a server.
 * The samples are built once at module level. The component keeps which sheet is open, the
 * approval state and the model choice in React state. Pressing a live pill or chip opens the
 * matching sheet at the bottom, and what is chosen there flows back through withMode or shownModel
 * into the same pill. The other pills and chips get fixed samples and a handler that does nothing.
 */
import type { ApprovalModeState } from '@ruvo/client/chats/chat-runs';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { ModelState } from '@ruvo/client/chats/sessions-domain';
import type { SessionRunState } from '@ruvo/protocol/account/account-events';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { withMode } from '#/features/chat/controls/approval-mode/approval-state';
import { PermissionPill } from '#/features/chat/controls/approval-mode/PermissionPill';
import { PermissionSheet } from '#/features/chat/controls/approval-mode/PermissionSheet';
import { BackgroundList } from '#/features/chat/controls/background/BackgroundList';
import { DeviceChip } from '#/features/chat/controls/computers/DeviceChip';
import { DeviceSheet } from '#/features/chat/controls/computers/DeviceSheet';
import { attachedDevice, type DeviceRow, deviceRows } from '#/features/chat/controls/computers/device-rows';
import { ModelPill } from '#/features/chat/controls/model/ModelPill';
import { ModelSheet } from '#/features/chat/controls/model/ModelSheet';
import { shownModel } from '#/features/chat/controls/model/shown-model';
import { OfflineBar } from '#/features/chat/OfflineBar';
import { OriginBadge } from '#/features/chat/origin/OriginBadge';
import { RemovedDeviceBar } from '#/features/chat/origin/RemovedDeviceBar';
import { RunningOnBar } from '#/features/chat/origin/RunningOnBar';
import { Specimen } from '#/gallery/Specimen';

const nothing = () => {};

/**
 * The starting state, and also the base for the fixed pills, which derive 'manual' and 'auto' from
 * it with withMode. Those two therefore stay the same whatever is chosen in the live sheet.
 */
const APPROVALS: ApprovalModeState = { mode: 'smart', sessionMode: null, effective: 'smart' };
/**
 * With choice null, effective is the same as default. The busy pill spreads this constant rather
 * than the live state, so its 'fast' choice doesn't follow the sheet.
 */
const MODEL: ModelState = {
  tiers: [
    { id: 'smart', available: true },
    { id: 'fast', available: true },
  ],
  default: 'smart',
  choice: null,
  effective: 'smart',
};

/**
 * A computer is online unless told otherwise; of the three below, only 'attic' passes false.
 */
const computer = (id: string, name: string, os: string, online = true) => ({ id, name, os, online });
/**
 * The first argument lists three computers, the second attaches just 'studio' and 'attic', so
 * 'laptop' is known but has no connection entry. The chips further down use slice(1) and slice(2)
 * of the result, so adding or reordering computers changes which case each chip shows.
 */
const ROWS = deviceRows(
  [
    computer('studio', 'Studio', 'macos'),
    computer('attic', 'The old computer in the attic that runs the backups', 'linux', false),
    computer('laptop', 'Robin’s laptop', 'macos'),
  ],
  {
    devices: ['studio', 'attic'].map((deviceId) => ({ deviceId, state: 'connected', isDefault: false })),
    defaultDeviceId: 'studio',
  },
  undefined,
);

/**
 * The attached computer is worked out anew from the rows passed in, so a shortened list can't keep
 * one that was cut off. The extra fields are spread last and win over the defaults: the busy sheet
 * replaces busy and error this way and keeps the rest.
 */
const apiWith = (rows: DeviceRow[], more: object = {}) => ({
  rows,
  attached: attachedDevice(rows),
  removed: null,
  busy: null,
  error: null,
  loaded: true,
  refresh: nothing,
  // The three actions resolve at once and change nothing, so the rows look the same after a press
  // in the sheet.
  connect: async () => {},
  disconnect: async () => {},
  setDefault: async () => {},
  ...more,
});

/**
 * The name doubles as the id, and the id is the React key of the badges, so names in the list must
 * differ. A 'cloud' origin gets no os; a 'node' origin gets 'macos'.
 */
const chat = (
  run_state: SessionRunState,
  kind: 'cloud' | 'node',
  name: string,
  online = true,
): SessionRow => ({
  id: name,
  title: null,
  run_state,
  origin: { kind, deviceId: null, name, os: kind === 'node' ? 'macos' : null, online },
});
/**
 * Positions count here: index 3 is drawn as removed, and entries 0 and 1 are drawn a second time
 * in compact form. A new chat belongs at the end, or those indexes must move along.
 */
const CHATS = [
  chat('running', 'cloud', 'Ruvo cloud'),
  chat('waiting_for_approval', 'node', 'Studio'),
  chat('completed', 'node', 'The old computer in the attic that runs the backups', false),
  chat('completed', 'node', 'Robin’s laptop'),
];

/**
 * The page shows slice(1) first, which is the single ffmpeg command, and then both, so one list
 * covers the singular and the plural case.
 */
const PROCESSES = [
  { id: '1', command: 'npm run dev -- --port 4173' },
  { id: '2', command: 'ffmpeg -i "Summer in Lisbon.mov" -vf scale=1280:-2 -crf 23 summer.mp4' },
];

/**
 * One value names the open sheet, so two can't be open together; undefined means that none is.
 * 'approvals' and 'asleep' both open a PermissionSheet, the latter with a null state, and
 * 'computers' and 'busy' both open a DeviceSheet.
 */
type Open = 'approvals' | 'asleep' | 'model' | 'computers' | 'busy';

export function ChatControls() {
  const [open, setOpen] = useState<Open>();
  const [approvals, setApprovals] = useState(APPROVALS);
  // The type admits null because the state goes through shownModel; the live pill is left out in
  // that case, while the sheet takes the null as it is.
  const [model, setModel] = useState<ModelState | null>(MODEL);
  const close = () => setOpen(undefined);
  // Stands in for saving the mode: it updates the state from its latest value, so quick choices
  // build on each other, and passes a null mode on to withMode.
  const choose = async (mode: ReviewMode | null) => {
    setApprovals((state) => withMode(state, mode));
    // Resolves to true every time, so the sheet is never told here that saving failed.
    return true;
  };
  // Opens a sheet whose state has no pill of its own on the page, namely 'asleep' and 'busy'.
  const button = (title: string, sheet: Open) => (
    <Button title={verbatim(title)} kind="secondary" size="md" onPress={() => setOpen(sheet)} />
  );
  return (
    <>
      <Specimen title="How much the assistant asks" across>
        <PermissionPill
          state={approvals}
          busy={false}
          open={open === 'approvals'}
          onPress={() => setOpen('approvals')}
        />
        <PermissionPill state={withMode(APPROVALS, 'manual')} busy={false} open={false} onPress={nothing} />
        <PermissionPill state={withMode(APPROVALS, 'auto')} busy open={false} onPress={nothing} />
        {button('While nobody can tell', 'asleep')}
      </Specimen>
      <Specimen title="Which model answers" across>
        {model ? (
          <ModelPill state={model} busy={false} open={open === 'model'} onPress={() => setOpen('model')} />
        ) : null}
        <ModelPill state={{ ...MODEL, choice: 'fast' }} busy open={false} onPress={nothing} />
      </Specimen>
      <Specimen title="Which computer is used" across>
        <DeviceChip api={apiWith(ROWS)} open={open === 'computers'} onPress={() => setOpen('computers')} />
        <DeviceChip api={apiWith(ROWS.slice(1))} open={false} onPress={nothing} />
        <DeviceChip api={apiWith(ROWS.slice(2))} open={false} onPress={nothing} />
        {button('While one changes', 'busy')}
      </Specimen>
      <Specimen title="What runs in the background">
        <BackgroundList processes={PROCESSES.slice(1)} />
        <BackgroundList processes={PROCESSES} />
      </Specimen>
      <Specimen title="Where a chat runs">
        {CHATS.map((session, index) => (
          <OriginBadge key={session.id} session={session} removed={index === 3} />
        ))}
        <OriginBadge session={CHATS[0]} compact />
        <OriginBadge session={CHATS[1]} compact />
      </Specimen>
      <Specimen title="What the computers bring about" bare>
        <OfflineBar online={false} waiting={2} />
        <RunningOnBar name="Robin’s laptop" reconnecting />
        <RemovedDeviceBar name="Studio" onChoose={nothing} />
      </Specimen>

      <PermissionSheet open={open === 'approvals'} onClose={close} state={approvals} onChat={choose} />
      <PermissionSheet open={open === 'asleep'} onClose={close} state={null} onChat={choose} />
      <ModelSheet
        open={open === 'model'}
        onClose={close}
        state={model}
        onChoice={(tier) => setModel((state) => shownModel(state, tier))}
      />
      <DeviceSheet open={open === 'computers'} onClose={close} api={apiWith(ROWS)} />
      <DeviceSheet
        open={open === 'busy'}
        onClose={close}
        api={apiWith(ROWS, {
          busy: 'laptop',
          error: "This computer can't be changed for this chat right now.",
        })}
      />
    </>
  );
}
