/*
 * Lists the decks of a study set with their card counts, or says how to get some when there are
 * none. The set's due count feeds the pill and, where there is a single deck, the wording of the
 * button below. Rows and button lead to a deck through the same openItem call.
 */
import type { StudySet } from '@ruvo/protocol/learning/study-answers';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { Section } from '#/design/work-kit/Section';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { openItem } from '#/features/learning/open-item';
import { joined } from '#/i18n/joined';
import { trf, trn } from '#/i18n/lookup';

export function CardsTab({ set: { decks, counts } }: { set: StudySet }) {
  // Without counts nothing is taken as due: the pill stays away and the button offers practice.
  const due = counts?.dueCards ?? 0;
  // The due count belongs to the set, not to a deck, so the button needs a set with one deck. Two
  // decks with 5 cards due show the pill "5 due" and no button.
  const only = decks.length === 1 ? decks[0] : undefined;
  return (
    <>
      <Section
        title="Flashcards"
        right={
          due > 0 ? <Pill tone="accent" label={verbatim(trf('{count} due', { count: due }))} /> : undefined
        }
      >
        {decks.length > 0 ? (
          <Card>
            {decks.map(({ id, title, cardCount, description }) => (
              <Row
                key={id}
                leading={<ToolTile tool="cards" />}
                title={verbatim(title)}
                subtitle={verbatim(joined(trn(cardCount, 'one:{n} card|other:{n} cards'), description))}
                onPress={() => openItem('deck', id)}
              />
            ))}
          </Card>
        ) : (
          <Empty
            icon="albums-outline"
            title="No flashcards yet"
            body="Ask Ruvo: “make flashcards from my notes”."
          />
        )}
      </Section>
      {only ? (
        <Button
          icon="play"
          title={
            due > 0
              ? verbatim(trn(due, 'one:Review {n} due card|other:Review {n} due cards'))
              : 'Practice the deck'
          }
          onPress={() => openItem('deck', only.id)}
        />
      ) : null}
    </>
  );
}
