/*
 * Shows two lists of a study set: the notes written so far, which open on a press, and the sources
 * behind them, which don't. Each list has its own words for being empty. The helpers at the end
 * turn a source's kind and status into an icon, a word and a pill.
 */
import type { StudySet, StudySource } from '@ruvo/protocol/learning/study-answers';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Section } from '#/design/work-kit/Section';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { openItem } from '#/features/learning/open-item';
import { joined } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';
import { capital } from './material-words';

/**
 * A source's page count is left out when it is absent or 0, so a web page without pages shows just
 * its kind. The citation count of notes is shown even at 0.
 */
export const NotesTab = ({ set: { notes, sources } }: { set: StudySet }) => (
  <>
    <Section title="Notes">
      {notes.length > 0 ? (
        <Card>
          {notes.map(({ id, title, depth, citations }) => (
            <Row
              key={id}
              leading={<ToolTile tool="notes" />}
              title={verbatim(title)}
              subtitle={verbatim(
                joined(capital(depth), trn(citations.length, 'one:{n} citation|other:{n} citations')),
              )}
              onPress={() => openItem('notes', id)}
            />
          ))}
        </Card>
      ) : (
        <Empty
          icon="document-text-outline"
          title="No notes yet"
          body="Ask Ruvo to write notes from your sources."
        />
      )}
    </Section>
    <Section title="Sources">
      {sources.length > 0 ? (
        <Card>
          {sources.map((source) => (
            <Row
              key={source.id}
              leading={
                <ToolTile tool="capture" icon={isLink(source) ? 'link-outline' : 'document-outline'} />
              }
              title={verbatim(source.title)}
              subtitle={verbatim(
                joined(
                  kindText(source.kind),
                  source.pages ? trn(source.pages, 'one:{n} page|other:{n} pages') : null,
                ),
              )}
              pill={statusPill(source.status)}
            />
          ))}
        </Card>
      ) : (
        <Text style={[type.small, { paddingHorizontal: space(4) }]}>No sources yet</Text>
      )}
    </Section>
  </>
);

/**
 * Decides between the link and the document icon. A kind that isn't known here gets the document.
 */
const isLink = ({ kind }: StudySource) => kind === 'url' || kind === 'youtube';

/**
 * Kinds other than 'file' and 'url' are shown as they came, untranslated: 'youtube' reads
 * "youtube".
 */
function kindText(kind: string): string {
  if (kind === 'file') return tr('File');
  return kind === 'url' ? tr('Web page') : kind;
}

/**
 * A source that is ready needs no pill. Any status besides 'ready' and 'pending' shows as an
 * error, so a new status for work in progress must be added here first.
 */
function statusPill(status: string) {
  if (status === 'ready') return null;
  return status === 'pending' ? <Pill label="Reading…" /> : <Pill label="Error" tone="bad" />;
}
