/*
 * Lists the apps and sites used today, each with a short line of what was done there and, where a
 * connection stands behind it, a button to disconnect. Deeds are translated one by one and then
 * joined with the count.
 */
import type { DigestApp } from '@ruvo/client/transcript/day-digest';
import { Button } from '#/design/buttons/Button';
import type { IconName } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { comma, joined, joinedBy } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import type { Today } from './load-today';
import { Nothing } from './Nothing';

interface AppListProps {
  today: Today;
  doing: string | null;
  onDisconnect: (id: string, name: string) => void;
}

/**
 * Typed by kind, so a new kind won't compile until it has an icon here. An app with ownBrowser set
 * gets the browser icon whatever its kind.
 */
const ICONS: Record<DigestApp['kind'], IconName> = {
  computer: 'laptop-outline',
  site: 'globe-outline',
  ruvo: 'sparkles-outline',
  service: 'apps-outline',
};

const SHOWN_VERBS = 2;

function deedIn(verb: string): string {
  // "Opened example.com" is split so that the phrase is translated and the address kept. A verb
  // with a space after its first object, such as "Opened two pages", doesn't match and is looked
  // up whole.
  const [, site] = /^Opened (\S+)$/.exec(verb) ?? [];
  return site ? trf('Opened {site}', { site }) : tr(verb);
}

/**
 * Three verbs and a count of 5 give the first two verbs and "5 times". A count of 1 adds no
 * number.
 */
const lineOf = ({ verbs, count }: DigestApp) =>
  joined(
    joinedBy(comma(), ...verbs.slice(0, SHOWN_VERBS).map(deedIn)),
    count > 1 && trn(count, 'one:{n} time|other:{n} times'),
  );

export function AppList({ today, doing, onDisconnect }: AppListProps) {
  const { apps, lacksChats } = today;
  // Nothing is drawn if chats are missing, because "Nothing used today" might then be untrue.
  if (apps.length === 0) return lacksChats ? null : <Nothing text="Nothing used today." />;
  const rowOf = (app: DigestApp) => {
    const { id, label, kind, ownBrowser, connectionId } = app;
    // A site goes by its address, everything else by a name of ours.
    const name = id === label ? verbatim(label) : label;
    return (
      <Row
        key={id}
        icon={ownBrowser ? 'browsers-outline' : ICONS[kind]}
        title={name}
        subtitle={verbatim(lineOf(app))}
        right={
          connectionId ? (
            <Button
              kind="danger"
              size="sm"
              title="Disconnect"
              accessibilityLabel={speak('Disconnect', name)}
              busy={doing === connectionId}
              disabled={doing !== null}
              onPress={() => onDisconnect(connectionId, tr(label))}
            />
          ) : undefined
        }
      />
    );
  };
  return <Card>{apps.map(rowOf)}</Card>;
}
