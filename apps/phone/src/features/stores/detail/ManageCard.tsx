/*
 * Lets the user make a store the default one or disconnect it. Both actions go through one
 * useDoing, so they share a busy state and one error line at the foot of the card. Disconnecting
 * takes two presses: the first swaps the button for a question, and only its confirmation calls
 * the service and then leaves the page.
 */
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { easeLayout } from '#/design/motion/ease-layout';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { useWhyNot } from '#/features/shared/useWhyNot';
import { AskFirst } from '#/features/stores/AskFirst';
import { changeStore, disconnectStore } from '#/features/stores/store-actions';
import { useReplace } from '#/features/stores/useReplace';
import { trf } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';

export function ManageCard({ store }: { store: ShopifyStore }) {
  const { id, shop, isDefault } = store;
  // While either action runs, doing is not null, which disables both the default button and the
  // question's answers; comparing it by name shows just the pressed one as busy.
  const { doing, error, run } = useDoing<'default' | 'disconnect'>();
  const [asks, setAsks] = useState(false);
  const replace = useReplace();
  const whyNotDisconnected = useWhyNot("Couldn't disconnect the store.");

  // The layout easing is requested before the state changes, so that it covers the render in which
  // button and question trade places.
  const turn = (open: boolean) => {
    easeLayout();
    setAsks(open);
  };
  const makeDefault = () =>
    void run(
      'default',
      (tell) => changeStore(store, { isDefault: true }, tell),
      "Couldn't change the default store.",
    );
  const disconnect = () =>
    void run(
      'disconnect',
      async (tell) => {
        // Leaving waits for the disconnect. If that throws, replace is not reached, and the user
        // stays on the card where the error shows.
        await disconnectStore(id, tell);
        replace('/shopify');
      },
      whyNotDisconnected,
    );

  return (
    <Card style={styles.card}>
      {isDefault ? (
        <Text style={type.small}>This is your default store.</Text>
      ) : (
        <Button
          kind="secondary"
          size="sm"
          title="Make default store"
          busy={doing === 'default'}
          disabled={doing !== null}
          onPress={makeDefault}
          style={styles.start}
        />
      )}
      <View style={styles.line} />
      {asks ? (
        <AskFirst
          question={trf(
            'Disconnect {shop}? Ruvo loses access, its coding agent connections are revoked and open coding tasks are cancelled. History stays.',
            { shop },
          )}
          action="Disconnect"
          busy={doing === 'disconnect'}
          disabled={doing !== null}
          onKeep={() => turn(false)}
          onSure={disconnect}
        />
      ) : (
        <Button
          kind="danger"
          size="sm"
          title="Disconnect store"
          onPress={() => turn(true)}
          style={styles.start}
        />
      )}
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    start: { alignSelf: 'flex-start' },
    line: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  }),
);
