/*
 * Takes a question, sends it to the work service and shows the answer beneath. The typed text and
 * the asked question are separate states, so editing the field doesn't change the heading over an
 * answer. Both ways of asking, by the field and by a suggestion, end in ask, which lets one
 * question run at a time. Question, asked text and answer are kept with the screen, while progress
 * and errors live in useDoing.
 */
import { QUESTION_MAX } from '@ruvo/protocol/organization/spaces';
import type { KnowledgeAnswer } from '@ruvo/protocol/organization/work-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { PageTitle } from '#/design/headers/PageTitle';
import { useKeepScreens } from '#/design/keep-screens';
import { useKeptState } from '#/design/kept-with-screen';
import { Stagger } from '#/design/motion/Stagger';
import { Skeleton } from '#/design/status/Skeleton';
import { ErrorText } from '#/design/text/ErrorText';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { Chip } from '#/design/work-kit/Chip';
import { Input } from '#/design/work-kit/Input';
import { Page } from '#/design/work-kit/Page';
import { useParams } from '#/features/shared/useParams';
import { membersOnly } from '#/features/work/members-only';
import { useWork, work } from '#/features/work/work-store';
import { tr } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';
import { Answer } from './Answer';

/**
 * Each English sentence is at once the chip's label, its key in the list and the key that tr looks
 * up.
 */
const SUGGESTIONS = [
  "What's our travel policy?",
  'How do I request a new laptop?',
  'Who owns the pricing page?',
];

/** Questions that the company's own documents answer. One that a link brings waits for its reader to ask it. */
export const Ask = membersOnly(function Ask() {
  // A link may carry no question. The field then starts empty and takes the focus.
  const { q = '' } = useParams<{ q?: string }>();
  const company = useWork(({ org }) => org?.org.name);
  const [text, setText] = useKeptState('question', q);
  // Remembers which link's question was last taken in, which tells a new link from an ordinary
  // render.
  const [fromLink, setFromLink] = useState(q);
  const [asked, setAsked] = useKeptState('asked', '');
  const [answer, setAnswer] = useKeptState<KnowledgeAnswer | null>('answer', null);
  const { doing, error, run } = useDoing<'ask'>();
  const busy = doing !== null;
  useKeepScreens(busy);
  // This runs during render. Storing q first makes the condition false on the next pass, so it
  // can't loop. If one link brought "Leave?" and the next brings "Pay?", an untouched field
  // changes to "Pay?", but one edited to "Leave in May?" stays.
  if (q !== fromLink) {
    setFromLink(q);
    // Another link takes the place of a question that nobody has touched.
    if (!text.trim() || text === fromLink) setText(q);
  }

  // The default is worked out at the time of the call, from the text of the current render. Blank
  // text, or a question already on its way, ends it here, which also covers the keyboard's search
  // key.
  async function ask(question = text.trim()) {
    if (!question || busy) return;
    // The old answer goes before the call starts, so the new heading never stands over it. If the
    // call fails, the heading stays with the error below it and no answer.
    setAsked(question);
    setAnswer(null);
    await run(
      'ask',
      async () => {
        // Reached only when the service has answered, so a failure gives no success haptic.
        setAnswer(await work.answer(question));
        void haptic.success();
      },
      "Couldn't get an answer.",
    );
  }

  // Suggestions show only until the first question. Nothing here sets asked back to empty, so they
  // stay away even after a failure.
  return (
    <Page title="Ask the company">
      <PageTitle title="Ask the company" lead={verbatim(company || ' ')} />
      <Input
        aria-label="Question"
        placeholder="Ask anything…"
        returnKeyType="search"
        autoCapitalize="sentences"
        autoFocus={!q}
        maxLength={QUESTION_MAX}
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => void ask()}
        trailing={
          <Button
            title="Ask¦question"
            busy={busy}
            lack={text.trim() ? null : 'Write something first.'}
            onPress={() => void ask()}
          />
        }
      />
      {asked ? (
        <Text style={type.heading}>{verbatim(asked)}</Text>
      ) : (
        <View style={styles.start}>
          <Text style={type.caption}>Try</Text>
          <View style={styles.chips}>
            {SUGGESTIONS.map((suggestion, index) => (
              <Stagger key={suggestion} i={index}>
                <Chip
                  label={suggestion}
                  onPress={() => {
                    // The field gets the translated words, the same ones that are sent.
                    setText(tr(suggestion));
                    // Passed along explicitly, because the text just set isn't visible to ask
                    // until the next render.
                    void ask(tr(suggestion));
                  }}
                />
              </Stagger>
            ))}
          </View>
          <Text style={type.caption}>
            Ruvo answers only from documents you're allowed to open, and cites every claim.
          </Text>
        </View>
      )}
      <Live style={styles.answer}>
        {busy ? (
          <Card style={styles.reading}>
            <Text style={type.small}>Reading your company's spaces…</Text>
            {(['92%', '78%', '56%'] as const).map((width) => (
              <Skeleton key={width} width={width} height={12} />
            ))}
          </Card>
        ) : null}
        <ErrorText>{error}</ErrorText>
      </Live>
      {answer ? <Answer key={asked} answer={answer} question={asked} /> : null}
    </Page>
  );
});

const styles = StyleSheet.create({
  start: { gap: space(3) },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
  answer: { gap: space(3) },
  reading: { gap: space(3) },
});
