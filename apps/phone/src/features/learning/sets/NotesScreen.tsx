/*
 * Shows one set of study notes as Markdown, with its citations numbered below. The id comes from
 * the route, useEdu fetches the record, and Loaded hands the data to the body once it is there.
 * The header stands outside Loaded, so it has a plain title to show before the notes arrive.
 */
import type { StudyNotes } from '@ruvo/protocol/learning/study-answers';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { Section } from '#/design/work-kit/Section';
import { edu } from '#/features/learning/edu';
import { Body } from '#/features/learning/kit/Body';
import { ExportButton } from '#/features/learning/kit/ExportButton';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useEdu } from '#/features/learning/useEdu';
import { Markdown } from '#/features/rich-text/Markdown';
import { useParams } from '#/features/shared/useParams';
import { named } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { depthWords } from './material-words';

/** What the assistant wrote down from somebody's sources. */
export function NotesScreen() {
  const { id } = useParams<{ id: string }>();
  // The key remounts the screen for another id, so no state of the former notes is carried over.
  return <OneNotes key={id} id={id} />;
}

function OneNotes({ id }: { id: string }) {
  // The header reads data from this record while Loaded gets the whole record, so both follow the
  // same request.
  const record = useEdu<StudyNotes>(() => edu.notes(id), { failed: "Couldn't open these notes." });
  const { data } = record;
  return (
    <Screen>
      <LearnHeader
        title={data ? verbatim(data.title) : 'Notes'}
        subtitle={data?.depth ? verbatim(depthWords(data.depth)) : undefined}
        right={<ExportButton kind="notes" id={id} title={data?.title} />}
      />
      <Loaded record={record}>
        {({ bodyMd, citations }) => (
          <Body>
            <Markdown text={bodyMd} />
            {citations.length > 0 ? (
              <Section title="Sources" style={{ gap: space(2), paddingHorizontal: space(4) }}>
                {citations.map((citation, index) => (
                  <Text key={index} selectable style={type.small}>
                    {verbatim(`[${index + 1}] ${sourceText(citation)}`)}
                  </Text>
                ))}
              </Section>
            ) : null}
          </Body>
        )}
      </Loaded>
    </Screen>
  );
}

/**
 * Page and quote may each be absent. A first citation with page 12 and no quote reads "[1] p. 12"
 * in English; without a page the place is the word "Source". Page 0 counts as no page.
 */
function sourceText({ page, quote }: StudyNotes['citations'][number]): string {
  const place = page ? trf('p. {page}', { page }) : tr('Source');
  return quote ? named(place, trf('“{text}”', { text: quote })) : place;
}
