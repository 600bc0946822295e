import type { AskedPayments } from '@ruvo/client/payments/place-payments';
import { turnParts } from '@ruvo/client/transcript/turn-views';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { Fragment, type ReactNode, use, useEffect, useLayoutEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { PicturesTogether } from '#/features/files/pictures/opened-pictures';
import { Markdown } from '#/features/rich-text/Markdown';
import { SightContext } from '#/features/thread/list/sight';
import { AnswerContext, AnsweredAt } from '#/state/link-views';
import { nameAlso } from '#/state/named-files';
import { pathKey } from '#/state/storage/kept-by-key';
import { StepsPart } from './StepsPart';
import { turnSlots } from './turn-slots';
import { type Revealed, useSmoothText } from './useSmoothText';

interface TurnPartsProps {
  t: Turn;
  revealed: Revealed;
  /** Those that have rows of their own. */
  steps: ToolStep[];
  payments?: AskedPayments;
  answered: ReadonlyMap<string, string>;
  onOpenBrowser?: (stepId: string) => void;
  /** Stands in the place of the text. */
  words?: ReactNode;
}

/** What the assistant said, and between that what it did. */
export function TurnParts({ t, revealed, steps, payments, answered, onOpenBrowser, words }: TurnPartsProps) {
  const live = t.status === 'streaming';
  const shownText = useSmoothText(revealed, t.text);
  const cutOff = t.status === 'stopped' || t.status === 'error' || shownText !== t.text;
  const sight = use(SightContext);
  useLayoutEffect(() => sight?.hold());
  const parts = useMemo(() => {
    // A step comes once the text before it has.
    const isReached = ({ textOffset }: ToolStep) => textOffset <= shownText.length;
    return turnParts({ text: shownText, steps: shownText === t.text ? steps : steps.filter(isReached) });
  }, [t.text, shownText, steps]);
  const { id, storedId } = t;
  useEffect(() => {
    if (storedId && storedId !== id) nameAlso(id, storedId);
  }, [id, storedId]);
  const lastText = parts.findLastIndex(({ kind }) => kind === 'text');
  const isWriting = live && !t.steps.some(({ status }) => status === 'running');
  // Who is asked something wants to see that, and not the rows above it.
  const asks = payments !== undefined || (t.approvals ?? []).length > 0;
  return (
    <AnsweredAt value={answeredAt(t)}>
      <PicturesTogether>
        {parts.map((part, index) => {
          const isLast = index === parts.length - 1;
          return part.kind === 'text' ? (
            <View key={part.key} style={styles.text}>
              {words ? (
                index === lastText && words
              ) : (
                <AnswerContext value={pathKey(t.id, part.key)}>
                  <Markdown
                    text={part.text}
                    streaming={live && index === lastText}
                    cutOff={cutOff && index === lastText}
                    caret={isWriting && isLast}
                  />
                </AnswerContext>
              )}
            </View>
          ) : (
            <Fragment key={part.key}>
              <StepsPart
                calls={part.calls}
                live={live}
                settled={!live || !isLast || asks}
                answered={answered}
                onOpenBrowser={onOpenBrowser}
              />
              {payments ? <turnSlots.Payments payments={payments} calls={part.calls} /> : null}
            </Fragment>
          );
        })}
      </PicturesTogether>
    </AnsweredAt>
  );
}

/** By the server's clock: where its run was heard here, only how long that took is known by this device's. */
function answeredAt({ status, runAt, startedAt, endedAt }: Turn): number | undefined {
  if (status === 'streaming' || endedAt === undefined) return undefined;
  return runAt === undefined || startedAt === undefined ? endedAt : runAt + endedAt - startedAt;
}

const styles = StyleSheet.create({
  // Its last paragraph brings the room that the turn keeps between its parts.
  text: { marginBottom: -space(3) },
});
