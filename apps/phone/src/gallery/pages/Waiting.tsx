/*
 * Shows what stands in for content that is loading, empty or failed, and how content enters once
 * it is there. One pretended load drives the page: it swaps the first specimen to skeletons and
 * back, then replays the entrance in the last one. The button and the retry of the failed state
 * both start it.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Stagger } from '#/design/motion/Stagger';
import { Skeleton } from '#/design/status/Skeleton';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Used as keys in two lists, so the names must differ.
 */
const CHATS = ['Weekend in Porto', 'A present for Mum', 'Tax return', 'Running shoes'];

export function Waiting() {
  // Counts finished loads and serves as a key. A new number makes React drop the old elements and
  // mount new ones, so their entrance plays again. The last specimen depends on this, since it
  // stays mounted during a load; the first is replaced by skeletons anyway.
  const [loads, setLoads] = useState(0);
  const [loading, setLoading] = useState(false);
  // The wait of 900 milliseconds is there to keep the skeletons in view. Retrying from 'Not
  // loaded' runs this too, but that specimen stays as it is, because it doesn't read loading.
  const load = () => {
    setLoading(true);
    setTimeout(() => {
      setLoading(false);
      // Adds to the current count, not to the one from the render in which the button was pressed.
      setLoads((count) => count + 1);
    }, 900);
  };
  return (
    <>
      <Specimen title="From loading to loaded" bare>
        {loading ? (
          <SkeletonRows />
        ) : (
          <Stagger key={loads}>
            <Card testID="loaded">
              {CHATS.map((name) => (
                <Row key={name} glyph="bubble" title={verbatim(name)} subtitle={verbatim('Yesterday')} />
              ))}
            </Card>
          </Stagger>
        )}
        <Button title={verbatim('Load again')} kind="secondary" size="md" onPress={load} />
      </Specimen>
      <Specimen title="Loading" bare>
        <SkeletonRows n={3} />
      </Specimen>
      <Specimen title="Placeholders">
        <Skeleton />
        <Skeleton width="60%" height={12} />
        <View style={{ flexDirection: 'row', gap: space(3) }}>
          <Skeleton width={44} height={44} radius={22} />
          <Skeleton width={120} height={44} />
        </View>
      </Specimen>
      <Specimen title="Nothing here yet">
        <Empty
          icon="chatbubbles-outline"
          title={verbatim('No chats yet')}
          body={verbatim('Ask for anything. What you talk about is kept here.')}
          action={<Button title={verbatim('Start a chat')} size="md" />}
        />
      </Specimen>
      <Specimen title="Nothing to do about it">
        <Empty icon="calendar-clear-outline" title={verbatim('Nothing on for today')} />
      </Specimen>
      <Specimen title="Not loaded">
        <NotLoaded
          title={verbatim('Your chats couldn’t be loaded')}
          body={verbatim('Can’t reach the server. Check your connection and try again.')}
          onRetry={load}
        />
      </Specimen>
      <Specimen title="One after the other" bare>
        <View key={loads} style={{ gap: space(2) }}>
          {CHATS.map((name, i) => (
            <Stagger key={name} i={i}>
              <Card>
                <Row glyph="bubble" title={verbatim(name)} />
              </Card>
            </Stagger>
          ))}
        </View>
      </Specimen>
    </>
  );
}
