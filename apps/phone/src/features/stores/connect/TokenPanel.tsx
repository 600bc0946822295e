/*
 * Collects a custom app's token, hands it to onConnect and empties the field once that reports
 * success. The text is held by useTypedSecret, and this component keeps only two flags about it:
 * whether it is shown and whether it looks right. The look of the token leads to a hint and never
 * blocks the button; only a missing shop or a blank field does.
 */
import { ADMIN_TOKEN_PREFIX, looksLikeAdminToken } from '@ruvo/protocol/stores/shop-address';
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Input } from '#/design/work-kit/Input';
import { useTypedSecret } from '#/features/connections/secrets/typed-secret';
import { tr, trf } from '#/i18n/lookup';
import { useSecretInSight } from '#/state/secret-in-sight';

interface TokenPanelProps {
  /**
   * True when one-tap connect isn't offered. The text then says why, and the button back to it is
   * left out.
   */
  isOnlyWay: boolean;
  hasShop: boolean;
  isBusy: boolean;
  /** Tells whether it worked. */
  onConnect: (token: string) => Promise<boolean>;
  onBack: () => void;
}

const HOW =
  'In Shopify admin open Settings, Apps and sales channels, Develop apps, create an app, give it the Admin API permissions you want Ruvo to have, install it, and paste its Admin API access token here. It is stored encrypted and never shown again.';

/** Takes a token of the store's own app. It lives in the field alone, and goes with this panel. */
export function TokenPanel({ isOnlyWay, hasShop, isBusy, onConnect, onBack }: TokenPanelProps) {
  const { isBlank, read, clear, field } = useTypedSecret();
  const [isShown, setShown] = useState(false);
  // Starts as true, so there is no warning before the first keystroke.
  const [looksRight, setLooksRight] = useState(true);
  // Depends on whether anything is typed, not on isShown: a hidden token is one press away from
  // being readable.
  useSecretInSight(!isBlank);
  /** The panel may stay, below another screen. */
  const connect = async () => {
    // Spaces or a line break picked up while pasting are cut off before sending. After a failure
    // the field keeps its text, so the user can correct it or try again.
    if (await onConnect(read().trim())) clear();
  };
  // Ends with a space because it is joined directly to the instructions.
  const lead = isOnlyWay
    ? `${tr("One-tap connect isn't set up on this server, so use a custom app token.")} `
    : '';
  return (
    <>
      <Text style={type.small}>{verbatim(lead + tr(HOW))}</Text>
      <Input
        {...field}
        aria-label="Admin API access token"
        placeholder={verbatim(`${ADMIN_TOKEN_PREFIX}...`)}
        secureTextEntry={!isShown}
        editable={!isBusy}
        onChangeText={(typed) => {
          // This handler stands after the spread of field and so replaces the one in it. It has to
          // pass the text on, or the secret would never be recorded and the field would count as
          // blank.
          field.onChangeText(typed);
          setLooksRight(looksLikeAdminToken(typed));
        }}
        help={
          isBlank || looksRight
            ? undefined
            : verbatim(
                trf(
                  "That doesn't look like an Admin API token (they start with {prefix}). You can still try it.",
                  { prefix: ADMIN_TOKEN_PREFIX },
                ),
              )
        }
        trailing={
          <Button
            kind="ghost"
            size="md"
            title={isShown ? 'Hide' : 'Show'}
            onPress={() => setShown(!isShown)}
          />
        }
      />
      <Button
        title="Connect with token"
        busy={isBusy}
        lack={!hasShop || isBlank ? 'Fill in all fields first.' : null}
        onPress={connect}
      />
      {isOnlyWay ? null : (
        <Button kind="ghost" size="md" title="Back to one-tap connect" disabled={isBusy} onPress={onBack} />
      )}
    </>
  );
}
