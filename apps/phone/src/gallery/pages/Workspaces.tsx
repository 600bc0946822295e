/*
 * Shows workspaces wherever the app draws them: as a chip in a chat, as notices, over a list of
 * chats, on their own screen and in four sheets. Some parts take a sample workspace as a prop,
 * while the notices get just a chat and depend on shared state. An effect puts the workspaces and
 * both suggestions into that state after the first render. The chats made on import and the effect
 * are tied together by their session ids.
 */
import { useEffect, useState } from 'react';
import { createStore } from 'zustand/vanilla';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import type { OpenChat } from '#/features/chat/chat-slots';
import { newChatState } from '#/features/chat/engine/chat-state';
import { WorkspaceHeader } from '#/features/chats/WorkspaceHeader';
import { WorkspaceChip } from '#/features/workspaces/in-chat/WorkspaceChip';
import { WorkspaceNotices } from '#/features/workspaces/in-chat/WorkspaceNotices';
import { Brief } from '#/features/workspaces/screen/Brief';
import { ChatEntry } from '#/features/workspaces/screen/ChatEntry';
import { GoalPrompt } from '#/features/workspaces/screen/GoalPrompt';
import { NextSteps } from '#/features/workspaces/screen/NextSteps';
import { WorkspaceHead } from '#/features/workspaces/screen/WorkspaceHead';
import { WorkspaceMenu } from '#/features/workspaces/screen/WorkspaceMenu';
import { workspaceChats } from '#/features/workspaces/screen/workspace-chats';
import { ChatWorkspaceSheet } from '#/features/workspaces/sheets/ChatWorkspaceSheet';
import { MoveToWorkspaceSheet } from '#/features/workspaces/sheets/MoveToWorkspaceSheet';
import { NewWorkspaceSheet } from '#/features/workspaces/sheets/NewWorkspaceSheet';
import { holdSuggestion, noteAutoAdded } from '#/features/workspaces/state/suggestions';
import { workspaces } from '#/features/workspaces/state/workspaces';
import { Specimen } from '#/gallery/Specimen';
import { HOUSE, SHOP } from '#/gallery/sample-workspaces';
import { clock } from '#/platform/clock';

const nothing = () => {};

/**
 * Each chat gets a store of its own, starting from the state of a new chat. The sessionId comes
 * after the spread, so it replaces the one from newChatState.
 */
const chatWith = (sessionId: string): OpenChat => ({
  view: createStore(() => ({ ...newChatState(), sessionId })),
  send: nothing,
});
/**
 * Made once on import, so renders share the same store instead of getting a new one each time. The
 * id must equal the one given to noteAutoAdded below, or the notice has no chat to belong to.
 */
const ADDED = chatWith('added');
/**
 * Its id must likewise match the one given to holdSuggestion.
 */
const OFFERED = chatWith('offered');

/**
 * The names are also the button titles and keys, and the sheets compare against them, so renaming
 * one here means changing its comparison below; the type makes the compiler point to it.
 */
type SheetName = 'New' | 'Move a chat' | 'In a chat' | 'Options';
const SHEETS: SheetName[] = ['New', 'Move a chat', 'In a chat', 'Options'];

export function Workspaces() {
  // One value for all four sheets, so at most one is open, and null means none.
  const [sheet, setSheet] = useState<SheetName | null>(null);
  // The empty dependency list keeps this from running again on every render, which would put back
  // a notice that had been dismissed.
  useEffect(() => {
    // The copy forces archived to false for the shared state and leaves HOUSE itself untouched.
    // The parts below are still given HOUSE as it is.
    for (const workspace of [SHOP, { ...HOUSE, archived: false }]) workspaces.hear(workspace);
    // The time lies far ahead of the clock: with 5,000 elapsed it is 1,000,005,000. An age counted
    // from it stays negative while the page is open, so the notice doesn't run out by age.
    noteAutoAdded({ sessionId: 'added', workspace: SHOP, from: null, at: clock.elapsed() + 1e9 });
    holdSuggestion({ sessionId: 'offered', newName: 'The boat', relatedSessionIds: ['1', '2'] });
  }, []);
  const close = () => setSheet(null);
  // MoveToWorkspaceSheet has no open prop and goes by whether it gets this chat or null.
  // ChatWorkspaceSheet gets the chat at all times and a separate open flag.
  const chat = { id: 'invoices', workspace: SHOP };
  return (
    <>
      <Specimen title="Sheets" across>
        {SHEETS.map((name) => (
          <Button
            key={name}
            kind="secondary"
            size="md"
            title={verbatim(name)}
            onPress={() => setSheet(name)}
          />
        ))}
      </Specimen>
      <Specimen title="In a chat’s header" across>
        <WorkspaceChip workspace={SHOP} open={false} onPress={nothing} />
        <WorkspaceChip workspace={HOUSE} open={false} onPress={nothing} />
        <WorkspaceChip workspace={null} open={false} onPress={nothing} />
      </Specimen>
      <Specimen title="What the service does with a chat, or would do" bare>
        <WorkspaceNotices chat={ADDED} />
        <WorkspaceNotices chat={OFFERED} />
      </Specimen>
      <Specimen title="Over its chats" bare>
        <WorkspaceHeader workspace={SHOP} />
        <WorkspaceHeader workspace={HOUSE} />
      </Specimen>
      <Specimen title="Its own screen" bare>
        <WorkspaceHead workspace={SHOP} />
        <Brief workspace={SHOP} />
        <NextSteps workspace={SHOP} />
        {workspaceChats(SHOP, [], 0).map((entry, index) => (
          <ChatEntry key={entry.id} chat={entry} index={index} />
        ))}
      </Specimen>
      <Specimen title="A new one with a long name" bare>
        <WorkspaceHead workspace={HOUSE} />
        <GoalPrompt workspace={HOUSE} />
        <Brief workspace={HOUSE} />
        <NextSteps workspace={HOUSE} />
      </Specimen>
      <NewWorkspaceSheet open={sheet === 'New'} onClose={close} />
      <MoveToWorkspaceSheet chat={sheet === 'Move a chat' ? chat : null} onClose={close} />
      <ChatWorkspaceSheet open={sheet === 'In a chat'} onClose={close} chat={chat} />
      <WorkspaceMenu open={sheet === 'Options'} onClose={close} workspace={SHOP} />
    </>
  );
}
