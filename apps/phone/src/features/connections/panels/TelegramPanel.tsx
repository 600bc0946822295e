import { useStore } from 'zustand';
import { Field } from '#/design/fields/Field';
import { Pill } from '#/design/status/Pill';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import type { TelegramFlow } from '#/features/connections/flows/telegram-flow';
import { openLink } from '#/features/connections/open-link';
import { useTypedSecret } from '#/features/connections/secrets/typed-secret';
import { telegramChat } from '#/features/connections/telegram-chat';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';
import { CancelButton, PanelButton, PanelButtons, WaitingRow } from './PanelButtons';
import { look } from './panel-look';

export function TelegramPanel({ flow }: { flow: TelegramFlow }) {
  const { start, host, state, cancel } = flow;
  const { phase, account, startLink, mayClaim } = useStore(state);
  const isManaged = start.mode === 'managed';

  if (phase === 'done') {
    return (
      <>
        <Live style={look.news}>
          <Pill
            tone="ok"
            lines={3}
            label={
              account ? verbatim(trf('Connected · {account}', { account: inOnePiece(account) })) : 'Connected'
            }
          />
          <Text style={look.text}>Ruvo said hello in Telegram.</Text>
        </Live>
        <PanelButtons>
          <PanelButton kind="ghost" title="Done" onPress={host.finish} />
          {account ? (
            <PanelButton
              title="Open chat"
              onPress={() => {
                openLink(telegramChat(account));
                host.finish();
              }}
            />
          ) : null}
        </PanelButtons>
      </>
    );
  }
  if (phase === 'expired') {
    return (
      <>
        <Live style={look.news}>
          <Text style={look.text}>That link expired. No changes were made.</Text>
        </Live>
        <PanelButtons>
          <CancelButton onPress={host.close} />
          <PanelButton title="Try again" onPress={host.retry} />
        </PanelButtons>
      </>
    );
  }
  if (!isManaged && !startLink) return <TokenForm flow={flow} />;
  return (
    <>
      <Live style={look.news}>
        <Text style={look.text}>
          {isManaged
            ? 'Open Telegram and tap Create. Your Ruvo bot is ready in seconds.'
            : 'Last step: open your bot and tap Start. That links it to you.'}
        </Text>
      </Live>
      <PanelButton
        icon="paper-plane"
        title={isManaged ? 'Open Telegram' : 'Open your bot'}
        onPress={() => openLink(startLink ?? start.link)}
      />
      {isManaged && mayClaim ? (
        <PanelButton
          kind="ghost"
          title="Changed the bot's name? Tap to finish"
          onPress={() => openLink(start.claimLink)}
        />
      ) : null}
      <WaitingRow label="Waiting for Telegram…" onCancel={cancel} />
    </>
  );
}

/** For a bot of the person's own. */
function TokenForm({ flow: { start, sendToken, cancel } }: { flow: TelegramFlow }) {
  const token = useTypedSecret();
  const { doing, error, run } = useDoing<'send'>();
  const busy = doing !== null;
  const submit = () => run('send', () => sendToken(token.read().trim()));
  return (
    <>
      <Text style={look.text}>Make a bot with Telegram's @BotFather. It takes a minute.</Text>
      <Text style={look.text}>1. Open @BotFather in Telegram.</Text>
      <Text style={look.text}>2. Send /newbot and pick any name.</Text>
      <Text style={look.text}>3. Copy the token it sends you and paste it here.</Text>
      <PanelButton
        kind="secondary"
        icon="open-outline"
        title="Open BotFather"
        onPress={() => openLink(start.botFatherUrl)}
      />
      <Field
        label="Bot token"
        placeholder={verbatim('123456789:AAF…')}
        error={error}
        editable={!busy}
        {...token.field}
      />
      <PanelButtons>
        <CancelButton onPress={cancel} />
        <PanelButton
          title="Continue"
          busy={busy}
          lack={token.isBlank ? 'Fill in the field above first.' : null}
          onPress={() => void submit()}
        />
      </PanelButtons>
    </>
  );
}
