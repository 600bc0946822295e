/*
 * Shows one event in a sheet, either as details or as a form, and connects its buttons to the
 * actions. The shared open-event state says which event it is and whether it is being edited,
 * while the target prop decides if the sheet is up. The newest copy of the event becomes the saved
 * draft, useWritten lays over it what was typed, and the result goes to the form and on to
 * saveForm. Saving and deleting share one guard, so neither can start while the other is still
 * asking something.
 */
import { canJoin } from '@ruvo/client/time/event-reminders';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { askPath } from '#/features/chat/ask-links';
import { openLink } from '#/features/connections/open-link';
import { NewerInForm } from '#/features/shared/Newer';
import { useStatus } from '#/features/time/calendar-status';
import { eventNow, events, rsvp } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { clock } from '#/platform/clock';
import { useWritten } from '#/state/records/useWritten';
import { EventDetails, TITLE_MAX } from './EventDetails';
import { EventForm, newerText } from './EventForm';
import { questionAbout, removeEvent, saveForm } from './event-actions';
import type { EventTarget } from './event-draft';
import { editEvent, leaveForm, savedDraft, useOpenEvent } from './open-event';
import { useScopeAsk } from './useScopeAsk';

interface EventSheetProps {
  /** Null while the sheet is closed. */
  target: EventTarget | null;
  onClose: () => void;
}

/**
 * Hooks run at every render, also with nothing open, so savedDraft needs some target to work from.
 */
const NOTHING: EventTarget = { kind: 'new', start: 0, end: 0 };

/** An event to look at, to change, or to make. */
export function EventSheet({ target, onClose }: EventSheetProps) {
  const open = useOpenEvent((open) => open);
  const calendars = useStatus((status) => status.calendars);
  // Null for a new event and while nothing is open.
  const newest = useNewest(open.target?.kind === 'event' ? open.target.event : null);
  // Built from the newest copy, not from the one that was opened, so that a change made elsewhere
  // counts as saved and not as typed here.
  const saved = savedDraft(newest ? { kind: 'event', event: newest } : (open.target ?? NOTHING), calendars);
  const form = useWritten(open.key, saved);
  // Gathered into one object so that all of it is held back together when the sheet closes.
  const now = { event: newest, isForm: open.isEditing, why: open.why, draft: form.value, newer: form.newer };
  // What it shows stays while it leaves.
  const last = useRef(now);
  // Closing empties the target first. Without this check the event would turn null during the way
  // out, and its title would flip to "(no title)" or "New event" before the sheet is gone.
  if (target && open.target) last.current = now;
  const { event, isForm, why, draft, newer } = last.current;
  const { ask, node } = useScopeAsk();
  const { isBusy, once } = useOnce();
  const { follow, onGone } = useFollowUp();
  // The button and the keyboard's done key both end up here. The key isn't held back by the
  // button's lack, so saveForm checks the title once more.
  const save = () => once(() => saveForm(draft, ask));

  return (
    <Sheet
      open={target !== null}
      onClose={onClose}
      onGone={onGone}
      title={isForm ? (event ? 'Edit event' : 'New event') : shortTitle(event)}
      dirty={isForm && form.isChanged}
      footer={
        isForm ? (
          <View style={{ gap: space(1) }}>
            <NewerInForm newer={newer && newerText(newer, draft, calendars)} />
            <Button
              title={event ? 'Save' : 'Add event'}
              busy={isBusy}
              lack={draft.title.trim() === '' ? 'Give it a name first.' : null}
              onPress={save}
            />
            {event ? <Button kind="ghost" title="Cancel" onPress={leaveForm} /> : null}
          </View>
        ) : (
          event?.conferenceUrl && <JoinButton event={event} />
        )
      }
    >
      {isForm ? (
        <EventForm
          draft={draft}
          calendars={calendars}
          why={why}
          autoFocus={!event && draft.title === ''}
          onChange={(change) => form.change({ ...draft, ...change })}
          onSubmit={save}
        />
      ) : null}
      {event && !isForm ? (
        <EventDetails
          event={event}
          calendar={calendars.find(({ id }) => id === event.calendarId)}
          onRsvp={(response) => void rsvp(event, { response }).catch(tellFailure)}
          onEdit={editEvent}
          onAsk={() => {
            // Registered before the sheet is told to close, so that the chat is opened as a
            // follow-up to the closing.
            follow(() => router.navigate(askPath(questionAbout(event))));
            onClose();
          }}
          onDelete={() => once(() => removeEvent(event, ask))}
        />
      ) : null}
      {node}
    </Sheet>
  );
}

/** A sheet's title doesn't scroll. What it leaves out stands below. */
const shortTitle = (event: CalendarEvent | null) =>
  event?.title ? verbatim(cutText(event.title, TITLE_MAX)) : '(no title)';

/** The event as it is by now: also while it is being saved, or changed elsewhere. */
const useNewest = (event: CalendarEvent | null) => events.use(() => event && eventNow(event));

/** One thing at a time, however often it is pressed. */
function useOnce() {
  const [isBusy, setBusy] = useState(false);
  // State is only seen at the next render, so two quick presses would both find isBusy false. The
  // ref changes at once and stops the second; the state is there for the button's look.
  const isWorking = useRef(false);
  const once = async (work: () => Promise<void>) => {
    // A second press is dropped, not queued.
    if (isWorking.current) return;
    isWorking.current = true;
    setBusy(true);
    // For saving and deleting this lasts as long as the questions to the user. Neither waits for
    // the server's answer.
    await work();
    isWorking.current = false;
    setBusy(false);
  };
  return { isBusy, once };
}

function JoinButton({ event }: { event: CalendarEvent }) {
  // Only the look and the words depend on the time; the button can be pressed either way.
  const isOpen = canJoin(event, clock.now());
  return (
    <Button
      kind={isOpen ? 'primary' : 'secondary'}
      icon="videocam-outline"
      title={isOpen ? 'Join' : 'Join (opens 5 min before)'}
      onPress={() => openLink(event.conferenceUrl ?? undefined)}
    />
  );
}
