import type { DigestApp } from '@ruvo/client/transcript/day-digest';
import { Button } from '#/design/buttons/Button';
import type { IconName } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { tr, trn } from '#/i18n/lookup';
import type { Today } from './load-today';
import { Nothing } from './Nothing';

interface AppListProps {
  today: Today;
  doing: string | null;
  onDisconnect: (id: string, name: string) => void;
}

const ICONS: Record<DigestApp['kind'], IconName> = {
  computer: 'laptop-outline',
  site: 'globe-outline',
  ruvo: 'sparkles-outline',
  service: 'apps-outline',
};

const SHOWN_VERBS = 2;

function lineOf({ verbs, count }: DigestApp): string {
  const done = verbs.slice(0, SHOWN_VERBS).map((verb) => tr(verb));
  return [done.join(', '), count > 1 ? trn(count, 'one:{n} time|other:{n} times') : '']
    .filter(Boolean)
    .join(' · ');
}

export function AppList({ today, doing, onDisconnect }: AppListProps) {
  const { apps, lacksChats } = today;
  if (apps.length === 0) return lacksChats ? null : <Nothing text="Nothing used today." />;
  const rowOf = (app: DigestApp) => {
    const { id, label, kind, ownBrowser, connectionId } = app;
    return (
      <Row
        key={id}
        icon={ownBrowser ? 'browsers-outline' : ICONS[kind]}
        title={kind === 'site' && !ownBrowser ? verbatim(label) : label}
        subtitle={verbatim(lineOf(app))}
        right={
          connectionId ? (
            <Button
              kind="danger"
              size="sm"
              title="Disconnect"
              accessibilityLabel={speak('Disconnect', verbatim(label))}
              busy={doing === connectionId}
              disabled={doing !== null}
              onPress={() => onDisconnect(connectionId, label)}
            />
          ) : undefined
        }
      />
    );
  };
  return <Card>{apps.map(rowOf)}</Card>;
}
