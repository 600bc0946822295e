/*
 * Lists the connections that the assistant can use right now, each with a button to disconnect it,
 * and a note on where devices are managed. It changes nothing itself: the press hands the id and
 * name to the parent, which asks, does the work and passes down the new list.
 */
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { BelowTexts } from '#/features/settings/BelowTexts';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import type { Today } from './load-today';
import { Nothing } from './Nothing';

interface AccessListProps {
  today: Today;
  /**
   * The id of the connection being cut, or the name of another action of the screen. One value
   * blocks the buttons of all rows, but just the row with the same id shows as busy.
   */
  doing: string | null;
  onDisconnect: (id: string, name: string) => void;
}

/** The services that the assistant can reach, used or not. */
export function AccessList({ today: { access, lacksConnections }, doing, onDisconnect }: AccessListProps) {
  // The account is shown if there is one, otherwise the word "Connected", followed by whether it
  // was used today. The spoken label adds the name, as the buttons of several rows would otherwise
  // sound alike.
  const rowOf = ({ connectionId, name, account, usedToday }: Today['access'][number]) => (
    <Row
      key={connectionId}
      icon="link-outline"
      title={verbatim(name)}
      subtitle={verbatim(joined(account ?? tr('Connected'), tr(usedToday ? 'used today' : 'not used today')))}
      pill={
        <BelowTexts>
          <Button
            kind="danger"
            size="sm"
            title="Disconnect"
            accessibilityLabel={speak('Disconnect', verbatim(name))}
            busy={doing === connectionId}
            disabled={doing !== null}
            onPress={() => onDisconnect(connectionId, name)}
          />
        </BelowTexts>
      }
    />
  );
  // An empty list has two meanings. When the connections couldn't be loaded, saying that no apps
  // are connected would be a false comfort.
  const none = lacksConnections ? "Your connections couldn't be loaded." : 'No apps connected.';
  return (
    <>
      {access.length > 0 ? <Card>{access.map(rowOf)}</Card> : <Nothing text={none} />}
      <Text style={styles.note}>
        Computers, browsers and phones that can run tasks are under Devices in Settings. Revoke one there and
        it loses access within seconds.
      </Text>
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    note: { ...type.caption, color: colors.textFaint, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
