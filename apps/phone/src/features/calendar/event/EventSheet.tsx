import { canJoin } from '@ruvo/client/time/event-reminders';
import type { Calendar, CalendarEvent } from '@ruvo/protocol/time/calendar';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { router } from 'expo-router';
import { useCallback, useRef, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Sheet } from '#/design/overlays/Sheet';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { askPath } from '#/features/chat/ask-links';
import { openLink } from '#/features/connections/open-link';
import { rsvp } from '#/features/time/event-edits';
import { eventOf, type TimeState } from '#/features/time/time-state';
import { useTime } from '#/features/time/time-store';
import { clock } from '#/platform/clock';
import { EventDetails, TITLE_MAX } from './EventDetails';
import { EventForm } from './EventForm';
import { questionAbout, removeEvent, saveForm } from './event-actions';
import type { EventTarget } from './event-draft';
import { changeForm, editEvent, isChanged, leaveForm, useOpenEvent } from './open-event';
import { useScopeAsk } from './useScopeAsk';

interface EventSheetProps {
  /** Null while the sheet is closed. */
  target: EventTarget | null;
  onClose: () => void;
}

/** An event to look at, to change, or to make. */
export function EventSheet({ target, onClose }: EventSheetProps) {
  const open = useOpenEvent((open) => open);
  // What it shows stays while it leaves.
  const last = useRef(open);
  if (target && open.target) last.current = open;
  const { target: shown, form, isEditing } = last.current;

  const event = useNewest(shown?.kind === 'event' ? shown.event : null);
  const calendars = useTime(calendarsOf);
  const { ask, node } = useScopeAsk();
  const { isBusy, once } = useOnce();
  const { follow, onGone } = useFollowUp();
  const save = () => once(() => saveForm(ask));
  const isForm = isEditing && form !== null;

  return (
    <Sheet
      open={target !== null}
      onClose={onClose}
      onGone={onGone}
      title={isForm ? (event ? 'Edit event' : 'New event') : shortTitle(event)}
      dirty={isForm && isChanged(form)}
      footer={
        isForm ? (
          <View style={{ gap: space(1) }}>
            <Button
              title={event ? 'Save' : 'Add event'}
              busy={isBusy}
              disabled={form.draft.title.trim() === ''}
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
          draft={form.draft}
          calendars={calendars}
          why={form.why}
          autoFocus={!event && form.draft.title === ''}
          onChange={changeForm}
          onSubmit={save}
        />
      ) : null}
      {event && !isForm ? (
        <EventDetails
          event={event}
          calendar={calendars.find(({ id }) => id === event.calendarId)}
          onRsvp={(response) => void rsvp(event, response)}
          onEdit={editEvent}
          onAsk={() => {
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

const calendarsOf = ({ calendars }: TimeState): readonly Calendar[] => calendars;

/** The event as it is by now: also while it is being saved, or changed elsewhere. */
const useNewest = (event: CalendarEvent | null) =>
  useTime(useCallback((state: TimeState) => event && (eventOf(state, event.id) ?? event), [event]));

/** One thing at a time, however often it is pressed. */
function useOnce() {
  const [isBusy, setBusy] = useState(false);
  const isWorking = useRef(false);
  const once = async (work: () => Promise<void>) => {
    if (isWorking.current) return;
    isWorking.current = true;
    setBusy(true);
    await work();
    isWorking.current = false;
    setBusy(false);
  };
  return { isBusy, once };
}

function JoinButton({ event }: { event: CalendarEvent }) {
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
