/*
 * Draws the page of the user's own computers out of the account store: a line on where the
 * assistant runs, a card for each computer, and a way to pair another. The stored list goes two
 * ways, through ownComputers to the cards and through usePlacement to the placement, which then
 * gives both the RunsOn line and the reason on a card. Nothing here keeps a copy of what was
 * loaded: reload asks for fresh data, and the selectors pick up the change. It reloads on coming
 * to the front and at intervals while it stays there.
 */
import { every } from '@ruvo/client/clock';
import { ownComputers } from '@ruvo/client/computers/paired-computers';
import { router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { TitledPage } from '#/design/headers/TitledPage';
import { RESIZING } from '#/design/motion/resizing';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Stagger } from '#/design/motion/Stagger';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { useStore } from '#/state/account/account-store';
import { useOnline } from '#/state/connection/online';
import { refreshComputers, refreshNodeApprovals } from '#/state/lifecycle/account-loads';
import { ComputerCard } from './card/ComputerCard';
import { runnerWhyText } from './placement-words';
import { RunsOn } from './RunsOn';
import { usePlacement } from './usePlacement';

/**
 * In milliseconds, so 30 seconds. A tick that falls while the app is in the background loads
 * nothing.
 */
const LOOK_EVERY_MS = 30_000;

/**
 * One promise for both loads, so that a refresh by hand lasts until both are done. It rejects as
 * soon as either does.
 */
const reload = () => Promise.all([refreshComputers(), refreshNodeApprovals()]);

/** The user's own computers: what the assistant may do there, and how to stop it. */
export function Computers() {
  const all = useStore(({ computers }) => computers);
  const approvals = useStore(({ nodeApprovals }) => nodeApprovals);
  // Not loaded and empty stay apart: a missing list stays falsy and shows Missing, an empty array
  // shows the hint to sign in on a computer, and one or more show cards and AddComputer.
  const own = all && ownComputers(all);
  const [placement, loadPlacement] = usePlacement(all);
  const online = useOnline();
  const isInFront = useScreenFocused();
  useEffect(() => {
    if (!isInFront) return;
    void reload();
    // What comes back is the effect's cleanup, so the ticking ends when the page leaves the front
    // or unmounts. Without the return, another timer would start at each visit.
    return every(clock, LOOK_EVERY_MS, () => inForeground() && void reload());
  }, [isInFront]);

  return (
    <TitledPage
      title="Computers"
      lead={
        online || !own
          ? 'Your Mac or PC: what Ruvo may do on it, and a stop button.'
          : "You're offline. This is how your computers were last seen."
      }
      onRefresh={() => Promise.all([reload(), loadPlacement()])}
    >
      <RunsOn placement={placement} computers={own} />
      {own ? null : <Missing />}
      {own?.length === 0 ? (
        <Empty
          icon="laptop-outline"
          title="No computer yet"
          body="Open the Ruvo app on your Mac or PC and sign in with this account. It connects by itself, or scan the code it shows."
          action={<ScanButton />}
        />
      ) : null}
      <View style={styles.cards}>
        {own?.map((computer, index) => (
          <Animated.View key={computer.id} layout={RESIZING}>
            <Stagger i={index}>
              <ComputerCard
                computer={computer}
                why={runnerWhyText(placement, computer.node_id || computer.id, computer.online)}
                approvals={approvals.filter(({ nodeId }) => nodeId === computer.id)}
              />
            </Stagger>
          </Animated.View>
        ))}
      </View>
      {own?.length ? <AddComputer /> : null}
    </TitledPage>
  );
}

/**
 * Stands in for the list until there is one. Without a stored failure it is taken to be loading;
 * with one, its text is shown, and a retry loads computers and approvals again.
 */
function Missing() {
  const failure = useStore(({ failures }) => failures.computers);
  if (!failure) return <SkeletonRows n={2} />;
  return <NotLoaded title="Your computers couldn't be loaded" body={failure} onRetry={() => void reload()} />;
}

/**
 * Only for a page with at least one computer: the empty state has a scan button of its own, in the
 * louder primary kind.
 */
const AddComputer = () => (
  <>
    <SectionTitle>Add a computer</SectionTitle>
    <Card style={{ gap: space(3) }}>
      <Text style={type.ui}>
        Open the Ruvo app on your Mac or PC. It connects by itself when you sign in, or scan the code it
        shows. Windows and Linux computers can run files and commands.
      </Text>
      <ScanButton quiet />
    </Card>
  </>
);

const ScanButton = ({ quiet = false }) => (
  <Button
    kind={quiet ? 'secondary' : 'primary'}
    icon="qr-code-outline"
    title="Scan the computer's code"
    onPress={() => router.navigate('/computers/pair')}
  />
);

const styles = StyleSheet.create({
  cards: { gap: space(3) },
});
