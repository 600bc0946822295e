import type { StudyNotes } from '@ruvo/protocol/learning/study-answers';
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { Section } from '#/design/work-kit/Section';
import { edu } from '#/features/learning/edu';
import { exportPdf } from '#/features/learning/exporting';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useExport } from '#/features/learning/kit/useExport';
import { useEdu } from '#/features/learning/useEdu';
import { Markdown } from '#/features/rich-text/Markdown';
import { tr, trf } from '#/i18n/lookup';
import { depthWords } from './depth-words';

/** What the assistant wrote down from somebody's sources. */
export function NotesScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <OneNotes key={id} id={id} />;
}

function OneNotes({ id }: { id: string }) {
  const record = useEdu<StudyNotes>(() => edu.notes(id));
  const { data } = record;
  const { exporting, start } = useExport(() => exportPdf('notes', id, { title: data?.title }));
  return (
    <Screen>
      <LearnHeader
        title={data ? verbatim(data.title) : 'Notes'}
        subtitle={data?.depth ? verbatim(depthWords(data.depth)) : undefined}
        right={
          <IconButton
            icon="share-outline"
            label="Export PDF"
            color={colors.text}
            busy={exporting}
            onPress={start}
          />
        }
      />
      <Loaded record={record}>
        {({ bodyMd, citations }) => (
          <Body>
            <Markdown text={bodyMd} />
            {citations.length > 0 ? (
              <Section title="Sources">
                <View style={{ gap: space(2) }}>
                  {citations.map((citation, index) => (
                    <Text key={index} selectable style={type.small}>
                      {verbatim(`[${index + 1}] ${sourceText(citation)}`)}
                    </Text>
                  ))}
                </View>
              </Section>
            ) : null}
          </Body>
        )}
      </Loaded>
    </Screen>
  );
}

function sourceText({ page, quote }: StudyNotes['citations'][number]): string {
  const place = page ? trf('p. {page}', { page }) : tr('Source');
  return quote ? `${place}: “${quote}”` : place;
}
