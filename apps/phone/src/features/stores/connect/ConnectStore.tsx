/*
 * Connects a store by one of two ways: approval at Shopify, or a token of a custom app. The typed
 * text is checked on each render, and both ways need the shop that comes out of it. They share
 * connect, which runs one attempt at a time through useDoing and hands the store to onConnected.
 * An attempt at Shopify that was left unfinished can still succeed later, so the component then
 * watches the list of stores for it.
 */
import { checkShopInput } from '@ruvo/client/stores/store-views';
import { SHOP_DOMAIN_SUFFIX } from '@ruvo/protocol/stores/shop-address';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { useKeepScreens } from '#/design/keep-screens';
import { useKeptState } from '#/design/kept-with-screen';
import { easeLayout } from '#/design/motion/ease-layout';
import { ErrorText } from '#/design/text/ErrorText';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { useRecord } from '#/features/shared/useRecord';
import { useStores } from '#/features/stores/stores-state';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';
import { ConnectError, connectAtShopify, connectByToken, isConnected, LeftUnfinished } from './connect-store';
import { TokenPanel } from './TokenPanel';

interface ConnectStoreProps {
  /** One that is connected again. */
  shop?: string;
  /**
   * Reached in two ways: directly when an attempt returns a store, or later from the effect, when
   * a store left unfinished turns up as connected.
   */
  onConnected: (store: ShopifyStore) => void;
  onCancel?: () => void;
}

export function ConnectStore({ shop: given, onConnected, onCancel }: ConnectStoreProps) {
  const { data: config } = useRecord(() => ostrel.shopify.config(), { follows: false });
  // Starts with the given shop, whose field can't be edited below. A new store starts with an
  // empty field.
  const [text, setText] = useKeptState('shop', given ?? '');
  const [prefersToken, setPrefersToken] = useKeptState('by token', false);
  const { doing, error, setError, run } = useDoing<'oauth' | 'token'>();
  // On only while an attempt runs, since its result still has to reach this component.
  useKeepScreens(doing !== null);

  const input = checkShopInput(text, say);
  // Null for anything but a valid address. The buttons and both connect calls depend on it, while
  // only the 'invalid' kind shows an error at the field.
  const shop = input.kind === 'ok' ? input.shop : null;
  // While nobody knows, the simple way is offered.
  const isSimple = config?.oauthConfigured !== false;
  // Clears the error too, as it spoke of the way the user is leaving.
  const turnTo = (token: boolean) => {
    easeLayout();
    setError(null);
    setPrefersToken(token);
  };

  // Set only after LeftUnfinished. Without this condition, merely typing the address of a store
  // that is already connected would count as success.
  const [isLeft, setLeft] = useState(false);
  const finished = useStores()?.find((store) => isLeft && isConnected(store, shop));
  // Lets the effect call the latest onConnected without depending on it. As a dependency, a parent
  // that passes a new arrow on each render would run the effect again and report the same store
  // twice.
  const goOn = useEffectEvent(onConnected);
  useEffect(() => {
    if (finished) goOn(finished);
  }, [finished]);

  // The promise tells whether the attempt worked, and TokenPanel uses that to decide whether to
  // clear its field.
  const connect = (way: 'oauth' | 'token', how: (tell: Tell) => Promise<ShopifyStore>) =>
    run(
      way,
      async (tell) => {
        // Stops the watching from an earlier attempt, so that the list and this attempt don't both
        // report the store.
        setLeft(false);
        try {
          onConnected(await how(tell));
        } catch (failure) {
          // Some failures mean that only a token will do. The panel for it opens at once, with the
          // error still shown below.
          if (failure instanceof ConnectError && failure.useToken) setPrefersToken(true);
          if (failure instanceof LeftUnfinished) setLeft(true);
          // Thrown on so that run sees the failure as well. Swallowed here, it would count as
          // success, and no error would appear.
          throw failure;
        }
      },
      "Couldn't connect that store.",
    );

  return (
    <Card style={styles.card}>
      <CardHead
        icon="storefront-outline"
        title="Your store"
        subtitle={verbatim(
          trf('Enter your {suffix} address. Letters only is fine, like acme.', {
            suffix: inOnePiece(SHOP_DOMAIN_SUFFIX),
          }),
        )}
        lines={3}
      />
      <Field
        aria-label="Shop domain"
        placeholder={verbatim(`acme${SHOP_DOMAIN_SUFFIX}`)}
        keyboardType="url"
        enterKeyHint="go"
        editable={!given && doing === null}
        value={text}
        onChangeText={(typed) => {
          setError(null);
          // The address is about to change, and the unfinished attempt belonged to the old one.
          setLeft(false);
          setText(typed);
        }}
        help={shop ? verbatim(trf('Will connect {shop}', { shop })) : undefined}
        error={input.kind === 'invalid' ? verbatim(input.message) : undefined}
      />
      {isSimple && !prefersToken ? (
        <>
          <Text style={type.small}>You approve the permissions in Shopify, then come back here.</Text>
          <Button
            title="Connect with Shopify"
            busy={doing === 'oauth'}
            lack={shop ? null : 'Fill in the field above first.'}
            onPress={() => shop && void connect('oauth', () => connectAtShopify(shop))}
          />
          <Button
            kind="ghost"
            size="md"
            title="Use a custom app token instead"
            disabled={doing !== null}
            onPress={() => turnTo(true)}
          />
        </>
      ) : (
        <TokenPanel
          isOnlyWay={!isSimple}
          hasShop={shop !== null}
          isBusy={doing === 'token'}
          onConnect={async (token) =>
            shop !== null && connect('token', (tell) => connectByToken(shop, token, tell))
          }
          onBack={() => turnTo(false)}
        />
      )}
      <ErrorText>{error}</ErrorText>
      {onCancel ? <Button kind="ghost" size="md" title="Cancel" onPress={onCancel} /> : null}
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: space(3) } });
