import type { Turn } from '@ruvo/client/transcript/turns';
import {
  type ReactElement,
  type Ref,
  useCallback,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { BeforeOpening } from '#/design/buttons/before-opening';
import { useShrunkByKeyboard } from '#/design/fields/above-keyboard';
import { OnFieldFocus } from '#/design/fields/field-focus';
import { useKeptRef } from '#/design/kept-with-screen';
import { space } from '#/design/theme';
import { HoldsAnswers } from '#/features/approvals/AnswerRow';
import { JumpToLatest } from './JumpToLatest';
import { type ListHandle, placeIn } from './list-props';
import { Sight, SightContext } from './sight';
import { TurnList } from './TurnList';
import { useFieldInSight } from './useFieldInSight';
import { useHeldAnswers } from './useHeldAnswers';
import { useNewQuestions } from './useNewQuestions';
import { askingTurns } from './waiting-cards';

export interface ThreadHandle {
  /** Takes the reader to the end of the chat, which is followed from then on. */
  toEnd: (animated?: boolean) => void;
}

interface ThreadProps {
  turns: Turn[];
  /** Draws a turn. While it stays the same function, only turns that changed are drawn again. */
  render: (turn: Turn, index: number) => ReactElement;
  /** Stands after the last turn. */
  footer?: ReactElement;
  /** Stands in the place of turns, above the footer. */
  empty?: ReactElement;
  testID?: string;
  ref?: Ref<ThreadHandle>;
}

/** The turns of a chat. Who is at the end stays there while it grows; nobody else is ever moved. */
export function Thread(props: ThreadProps) {
  const { turns, render, footer, empty, testID, ref } = props;
  const [list, setList] = useState<ListHandle | null>(null);
  const last = useKeptRef<ListHandle | null>('thread', null);
  const [place] = useState(() => last.current && placeIn(last.current));
  const toEnd = useCallback(
    (animated = true) => {
      const { distanceFromEnd = 0, scrollLength = 0 } = list?.getState() ?? {};
      // A longer way would lead past turns that aren't drawn.
      const isNear = distanceFromEnd < 3 * scrollLength;
      void list?.scrollToEnd({ animated: animated && isNear });
    },
    [list],
  );
  useImperativeHandle(ref, () => ({ toEnd }), [toEnd]);
  const aboveKeyboard = useShrunkByKeyboard();
  const thread = useRef<View>(null);
  const [sight] = useState(() => new Sight(thread));
  const holdStill = useCallback(
    (at?: number) => {
      sight.letGo();
      if (at !== undefined) sight.look(at);
    },
    [sight],
  );
  useLayoutEffect(() => {
    sight.list = list;
    last.current = list;
  }, [sight, last, list]);
  const answers = useHeldAnswers(sight, toEnd);
  useNewQuestions(turns, answers.areAwaited, list, toEnd);
  const showField = useFieldInSight(thread, list);

  const isEmpty = turns.length === 0;
  const asking = askingTurns(turns).join(' ');
  // Whoever reads higher up is still here. A question that isn't drawn would count down, and allow itself.
  const alwaysRender = useMemo(() => ({ keys: asking.split(' ') }), [asking]);
  const renderItem = useCallback(
    ({ item, index }: { item: Turn; index: number }) => (
      <View style={styles.turn}>{render(item, index)}</View>
    ),
    [render],
  );
  return (
    <View
      ref={thread}
      collapsable={false}
      onStartShouldSetResponderCapture={({ nativeEvent }) => {
        sight.look(nativeEvent.pageY);
        return false;
      }}
      style={styles.thread}
    >
      <BeforeOpening value={holdStill}>
        <SightContext value={sight}>
          <HoldsAnswers value={answers.hold}>
            <OnFieldFocus value={showField}>
              {/* It is there before the first turn: a list that comes later wouldn't know of a keyboard that is up. */}
              <TurnList
                ref={setList}
                data={turns}
                renderItem={renderItem}
                alwaysRender={alwaysRender}
                onItemSizeChanged={sight.onSize}
                onScroll={sight.onScroll}
                onLayout={sight.onLayout}
                place={place}
                footer={
                  footer && (
                    <>
                      {isEmpty ? empty : null}
                      <View ref={sight.setFooter} onLayout={sight.onSize} style={styles.turn}>
                        {footer}
                      </View>
                    </>
                  )
                }
                testID={testID}
              />
            </OnFieldFocus>
          </HoldsAnswers>
        </SightContext>
      </BeforeOpening>
      {isEmpty && !footer ? (
        <Animated.View style={[StyleSheet.absoluteFill, aboveKeyboard]}>{empty}</Animated.View>
      ) : null}
      {isEmpty ? null : <JumpToLatest list={list} sight={sight} onPress={toEnd} />}
    </View>
  );
}

const styles = StyleSheet.create({
  thread: { flex: 1 },
  turn: { paddingHorizontal: space(4), paddingBottom: space(5) },
});
