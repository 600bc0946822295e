/*
 * Loads what the assistant did today and draws it as a headline and lists, with actions that
 * withdraw access. These actions go through act, which asks, marks the action in doing, does the
 * work and loads the day again. A first load that fails shows a page with a retry; a later one
 * keeps the old lists and adds a bar above them.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import { TitledPage } from '#/design/headers/TitledPage';
import { confirm } from '#/design/overlays/dialog';
import { FailureBar } from '#/design/status/FailureBar';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { cutOff } from '#/features/connections/cut-off';
import { tellFailure } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { clearApprovalLog } from '#/state/account/approval-log';
import { saveSettings } from '#/state/account/save-settings';
import { failureText } from '#/state/connection/friendly';
import { refreshConnections } from '#/state/lifecycle/account-loads';
import { AccessList } from './AccessList';
import { AppList } from './AppList';
import { ApprovedList } from './ApprovedList';
import { FileList } from './FileList';
import { headlineOf } from './headline';
import { loadToday, type Today } from './load-today';

/**
 * What act needs: the words of its question and the work to do after a yes. The work must reject
 * on failure, or the user is never told.
 */
interface Action {
  title: Words;
  message: Words;
  button: Words;
  work: () => Promise<unknown>;
}

/** What the assistant touched today, and the ways to take trust back. */
export function ActivityScreen() {
  const [today, setToday] = useState<Today>();
  const [failure, setFailure] = useState<string>();
  /** What is being done: the id of a connection, or another action's. */
  const [doing, setDoing] = useState<string | null>(null);

  // Never rejects for a failed loadToday: the error becomes text in failure, and the last loaded
  // day stays. Success clears an earlier failure.
  async function load() {
    await loadToday().then(
      (loaded) => {
        setToday(loaded);
        setFailure(undefined);
      },
      (error) => setFailure(failureText(error)),
    );
  }
  // An effect event can be called from the effect without being one of its dependencies. The load
  // therefore runs on mount and not after each render, although load is a new function every time.
  const opened = useEffectEvent(load);
  useEffect(() => void opened(), []);

  // Runs one action at a time. The id is either that of a connection, which lets its row show as
  // busy, or a fixed word such as 'clear'.
  async function act(id: string, { title, message, button, work }: Action) {
    const account = accountSignal();
    if (doing || !(await confirm({ title, message, action: button, destructive: true }))) return;
    // The account may have changed while the question was open, and the yes was given for the
    // earlier one.
    if (account.aborted) return;
    setDoing(id);
    try {
      await work();
      // Part of the action, so the buttons stay disabled until the lists are up to date. As load
      // deals with its own errors, a failed reload shows in the bar and isn't reported as a failed
      // action.
      await load();
    } catch (error) {
      tellFailure("Couldn't do that", error, account);
    }
    // Reached after success and failure alike, since the catch doesn't throw again. Without it the
    // buttons would stay disabled.
    setDoing(null);
  }
  const disconnect = (id: string, name: string) =>
    void act(id, {
      title: verbatim(trf('Disconnect {name}?', { name })),
      message: verbatim(
        trf('Ruvo stops being able to use {name} right away. You can connect it again any time.', { name }),
      ),
      button: 'Disconnect',
      work: () => cutConnection(id),
    });

  return (
    <TitledPage
      title="What Ruvo touched today"
      lead="From your chats since midnight and the approvals you answered on this phone. Helpers' and background work isn't counted."
      onRefresh={load}
    >
      {today ? <FailureBar failure={failure} onRetry={() => void load()} /> : null}
      {!today && !failure ? <SkeletonRows n={4} /> : null}
      {!today && failure ? (
        <NotLoaded
          icon="cloud-offline-outline"
          title="Couldn't load today's activity."
          body="Check your connection and try again."
          onRetry={() => void load()}
        />
      ) : null}
      {today ? (
        <>
          <Headline today={today} />
          <SectionTitle>Apps and sites</SectionTitle>
          <AppList today={today} doing={doing} onDisconnect={disconnect} />
          <SectionTitle>Files</SectionTitle>
          <FileList today={today} />
          <ApprovedList
            today={today}
            doing={doing}
            onClear={() => void act('clear', CLEARING)}
            onAskAlways={() => void act('ask', ASK_ALWAYS)}
          />
          <SectionTitle>Access Ruvo has right now</SectionTitle>
          <AccessList today={today} doing={doing} onDisconnect={disconnect} />
          <Text style={styles.note}>
            What Ruvo did on your Mac is on the Ruvo AI Mac app: Computer, then Activity.
          </Text>
        </>
      ) : null}
    </TitledPage>
  );
}

/** While chats are missing, nobody can say that nothing was touched. */
function Headline({ today }: { today: Today }) {
  // With some chats missing and nothing found, the text is left empty and only the note about the
  // missing chats is shown. With chats missing but something found, both appear. If there is no
  // text and nothing is missing, there is no card.
  const text = today.lacksChats && today.empty ? '' : headlineOf(today);
  if (!text && !today.lacksChats) return null;
  return (
    <Card style={styles.headline}>
      {text ? <Text style={type.heading}>{verbatim(text)}</Text> : null}
      {today.lacksChats ? (
        <Text style={type.small}>Some of today's chats aren't counted, so something may be missing.</Text>
      ) : null}
    </Card>
  );
}

async function cutConnection(id: string) {
  // Comes first and is awaited: if it rejects, the store still shows the connection as it was, and
  // act tells the failure.
  await cutOff(id);
  // Marks the connection in the store without waiting for a reload, so other screens see it at
  // once. The entry stays in the list with its account removed. A list that hasn't been loaded
  // becomes null, not an empty list that would claim there are no connections.
  setState(({ connections }) => ({
    connections:
      connections?.map((known) =>
        known.id === id ? { ...known, state: 'not_connected' as const, account: null } : known,
      ) ?? null,
  }));
  // Not awaited: the change above already shows, and the disconnecting is over whether or not this
  // reload succeeds.
  void refreshConnections();
}

const CLEARING: Action = {
  title: 'Clear this record?',
  message: "Removes the list of approvals kept on this phone. It doesn't change what Ruvo is allowed to do.",
  button: 'Clear¦record',
  work: clearApprovalLog,
};

/**
 * Changes the review mode for the account, which is why the message says that chats with a mode of
 * their own keep it.
 */
const ASK_ALWAYS: Action = {
  title: 'Ask before every action?',
  message:
    'Ruvo will check with you before running commands and changing files. Anything you set to "Always allow" stops applying. Chats with a mode of their own keep it.',
  button: 'Ask every time',
  work: () => saveSettings({ reviewMode: 'manual' }),
};

const styles = themed(() =>
  StyleSheet.create({
    headline: { gap: space(2), marginTop: space(4) },
    note: { ...type.caption, color: colors.textFaint, marginTop: space(6), paddingHorizontal: space(4) },
  }),
);
