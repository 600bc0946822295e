/*
 * Lets a student tick, for each photographed page, the questions it answers, and then submit. The
 * ticks live in the work's store as one list of question ids per page; a tap goes to work.toggle,
 * and the changed store redraws the chips and the warning about questions without a page. That
 * warning doesn't hold back the submission. While progress is set, the chips and the button are
 * disabled and the footer shows the upload.
 */
import type { Assignment } from '@ruvo/protocol/learning/class-answers';
import { questionLabel } from '@ruvo/protocol/learning/grading-records';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Button } from '#/design/buttons/Button';
import { FilterChip } from '#/design/buttons/FilterChip';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Card } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Screen } from '#/design/work-kit/Screen';
import { Picture } from '#/features/files/pictures/Picture';
import { Body } from '#/features/learning/kit/Body';
import { Footer } from '#/features/learning/kit/Footer';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { comma, joinedBy } from '#/i18n/joined';
import { trf, trn } from '#/i18n/lookup';
import type { Homework } from './homework';
import { unassigned } from './shots';

interface MatchPagesProps {
  assignment: Assignment;
  work: Homework;
  onSubmit: () => void;
  onBack: () => void;
}

/**
 * Used for the chips and the warning alike, so a question has the same name in both.
 */
const nameOf = (label: string) => trf('Q{label}', { label: questionLabel(label) });

/** Says which page answers which questions. */
export function MatchPages({ assignment: { title, questions }, work, onSubmit, onBack }: MatchPagesProps) {
  const { shots, matches, progress } = useStore(work.state);
  // Null matches become an empty list, which leaves each chip unticked.
  const pages = matches ?? [];
  // With questions a, b and c and the pages [a] and [a, c], only b is left.
  const left = unassigned(
    pages,
    questions.map(({ id }) => id),
  );
  // Goes through the questions and not through the ids left over, because the labels are needed
  // and the names should follow the assignment's order.
  const names = questions.filter(({ id }) => left.includes(id)).map(({ label }) => nameOf(label));
  // The share divides by at least 1, so a total of 0 gives an empty bar and not NaN. At 2 of 5 the
  // button shows the numbers; at 5 of 5 it turns busy, since the uploads are through but progress
  // is still set until the submission ends.
  return (
    <Screen>
      <LearnHeader title="Match pages to questions" subtitle={verbatim(title)} onBack={onBack} />
      <Body>
        <Text style={type.small}>
          Tap the questions each page answers. It helps your teacher grade question by question.
        </Text>
        {shots.map(({ key, uri }, page) => (
          <Card key={key} style={styles.page}>
            <View style={styles.picture}>
              <Picture source={uri} />
            </View>
            <View style={styles.texts}>
              <Text style={type.heading}>{verbatim(trf('Page {n}', { n: page + 1 }))}</Text>
              <View style={styles.chips}>
                {questions.map(({ id, label }) => (
                  <FilterChip
                    key={id}
                    role="checkbox"
                    label={verbatim(nameOf(label))}
                    selected={pages[page]?.includes(id) ?? false}
                    disabled={progress !== null}
                    onPress={() => work.toggle(page, id)}
                  />
                ))}
              </View>
            </View>
          </Card>
        ))}
        <Live>
          {names.length > 0 ? (
            <Text style={styles.warning}>
              {verbatim(
                trf('No page is matched to {questions} yet.', { questions: joinedBy(comma(), ...names) }),
              )}
            </Text>
          ) : null}
        </Live>
      </Body>
      <Footer>
        {progress ? (
          <View style={styles.progress}>
            <ProgressBar share={progress.done / Math.max(1, progress.total)} />
          </View>
        ) : null}
        <Button
          icon="paper-plane-outline"
          title={
            progress
              ? verbatim(trf('Uploading {done} of {total}…', progress))
              : verbatim(trn(shots.length, 'one:Submit {n} page|other:Submit {n} pages'))
          }
          busy={progress !== null && progress.done === progress.total}
          disabled={progress !== null}
          onPress={onSubmit}
        />
      </Footer>
    </Screen>
  );
}

/**
 * The box has a fixed size and clips what is in it, so pages of different shapes line up and get
 * the rounded corners.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { flexDirection: 'row', gap: space(3) },
    picture: {
      width: 72,
      height: 96,
      overflow: 'hidden',
      borderRadius: radius.xs,
      backgroundColor: colors.hover,
    },
    texts: { flex: 1, gap: space(2) },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    warning: { ...type.small, color: colors.warnText },
    progress: { flexDirection: 'row' },
  }),
);
