/*
 * Asks the server how a service is to be connected and follows its answer: a sign-in elsewhere, a
 * flow under the card, a form for a secret or another screen. The store holds what the screen
 * shows, with one flow for each service and one form for them all. Closing a flow aborts its
 * signal, which is how its timers and late answers learn that they no longer count. Forms wait for
 * each other through `answered`, and `end` has to be called when the screen goes.
 */
import type { ConnectStart } from '@ruvo/protocol/connections/connect-replies';
import { router } from 'expo-router';
import { createStore } from 'zustand/vanilla';
import { haptics } from '#/design/buttons/haptic';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import type { SecretRequest } from '#/features/connections/secrets/secret-request';
import { tr, trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections, refreshEngine } from '#/state/lifecycle/account-loads';
import { accountLinkFlow } from './account-link-flow';
import type { ConnectFlow } from './connect-flow';
import { deviceCodeFlow } from './device-code-flow';
import { extensionFlow } from './extension-flow';
import type { FlowHost } from './flow-host';
import { pasteTokenFlow } from './paste-token-flow';
import { allowMoreAtService, signInAtService } from './sign-in-at-service';
import { telegramFlow } from './telegram-flow';

interface ConnectState {
  /** The service whose connect was pressed last, until that has led somewhere. */
  busy: string | null;
  /** By service. */
  flows: ReadonlyMap<string, ConnectFlow>;
  /** The form that is open, or closes. */
  secret: SecretRequest | null;
}

export interface ConnectOptions {
  /** One more thing to allow. */
  access?: string;
}

/**
 * Services with their own linking flow. Any other "qr_link" just shows the server's message.
 */
const ACCOUNT_LINKS = ['whatsapp', 'telegram_account'];

/** Connects services for one screen, and for as long as that lives. The server decides how each is connected. */
export function createConnector(onShopInstall: () => void) {
  const state = createStore<ConnectState>(() => ({ busy: null, flows: new Map(), secret: null }));
  // Entries stay after a close, since aborting twice does no harm and the next `show` puts a new
  // one in their place.
  const ends = new Map<string, AbortController>();
  let isOver = false;
  let begun = 0;
  // Settles when the last answer to a form has arrived or failed. It never rejects.
  let answered = Promise.resolve();

  function close(id: string) {
    ends.get(id)?.abort();
    // Copied, because the store's subscribers notice a new map and not a changed one. Without a
    // flow to remove, the state is left as it is.
    const flows = new Map(state.getState().flows);
    if (flows.delete(id)) state.setState({ flows });
  }

  async function finish(id: string) {
    close(id);
    await refreshConnections();
    await refreshEngine();
  }

  /** Takes the place of whatever this card has shown. */
  function show(card: ConnectionCard, begin: (host: FlowHost) => ConnectFlow) {
    // The old flow must be aborted before its controller is replaced, or nothing could stop it any
    // more.
    close(card.id);
    const end = new AbortController();
    ends.set(card.id, end);
    // Makes the key new for each start, so that a second try at "slack" doesn't share its key with
    // the first, as in "slack 1" and "slack 2".
    begun += 1;
    const flow = begin({
      key: `${card.id} ${begun}`,
      card,
      signal: end.signal,
      close: () => close(card.id),
      finish: () => void finish(card.id),
      retry() {
        close(card.id);
        void connect(card);
      },
    });
    state.setState(({ flows }) => ({ flows: new Map(flows).set(card.id, flow) }));
  }

  async function connect(card: ConnectionCard, { access }: ConnectOptions = {}): Promise<void> {
    const { id, kind } = card;
    // These two kinds are settled on the phone without asking the server, so `busy` isn't set for
    // them.
    if (kind === 'shop_install') return onShopInstall();
    if (kind === 'device_only') {
      const message = tr('Payment methods stay on this phone. Add one when Ruvo first needs to pay.');
      return show(card, (host) => ({ kind: 'info', host, message }));
    }
    state.setState({ busy: id });
    try {
      // More access can be asked for only on a connection that exists. Otherwise the option is
      // dropped and a plain connect begins.
      const isMore = access && card.state === 'connected';
      const start = await ostrel.startConnection(id, isMore ? { access } : {});
      // The screen may have gone while the server was answering, and then no flow, form or page
      // may open.
      if (!isOver) await follow(card, start);
    } catch (error) {
      if (!isOver)
        void notice(
          verbatim(trf("Couldn't connect {name}", { name: serviceName(card) })),
          failureText(error),
        );
    }
    // If another service was pressed meanwhile, `busy` names that one, and its own call will clear
    // it.
    if (state.getState().busy === id) state.setState({ busy: null });
  }

  async function follow(card: ConnectionCard, start: ConnectStart): Promise<void> {
    const { id } = card;
    switch (start.kind) {
      case 'oauth': {
        if (!start.upgrade) {
          // Null means that the sign-in didn't end in a connection. The lists are loaded again
          // either way, and only a success is felt.
          const isConnected = (await signInAtService(id, start)) !== null;
          await finish(id);
          if (isConnected) void haptics.success();
          return;
        }
        const answer = await allowMoreAtService(id, start);
        await finish(id);
        // The connection was there before and still is, so a failure says that nothing changed.
        // Cancelling stays silent, as the person did that.
        if (answer?.state === 'connected') void haptics.success();
        else if (answer?.error && answer.error !== 'cancelled' && !isOver) {
          void notice(
            verbatim(trf('Nothing changed in {name}', { name: serviceName(card) })),
            "Try again when you're ready.",
          );
        }
        return;
      }
      case 'telegram_bot':
        return show(card, (host) => telegramFlow(start, host));
      case 'device_code':
        return show(card, (host) => deviceCodeFlow(start, host));
      case 'paste_token':
        return show(card, (host) => pasteTokenFlow(start, host));
      case 'extension':
        return show(card, (host) => extensionFlow(start, host));
      case 'qr_link': {
        if (start.via === 'edge' && ACCOUNT_LINKS.includes(id)) return show(card, accountLinkFlow);
        const message = start.message ?? '';
        return show(card, (host) => ({ kind: 'info', host, message }));
      }
      case 'secret':
        // The server's fields win over the card's, and a single secret value is asked for when
        // neither names any. An empty list counts as named.
        return await askSecret({ id: start.requestId, card, fields: start.fields ?? card.fields ?? [VALUE] });
      case 'node_pair':
        // `show` isn't used here, so whatever the card has shown must be closed by hand.
        close(id);
        return router.navigate('/computers/pair');
      case 'shop_install':
        return onShopInstall();
      default: {
        // A newer server may send a kind that this app doesn't know, which the types rule out,
        // hence the cast.
        const { message } = start as { message?: string };
        void notice(
          verbatim(trf("Couldn't connect {name}", { name: serviceName(card) })),
          message ? verbatim(message) : TOO_OLD,
        );
      }
    }
  }

  /** A form that gives way to another is declined, unless its answer is on the way. */
  async function askSecret(next: Omit<SecretRequest, 'isOpen'>) {
    // Waits for an answer on its way, which closes its form if it succeeds. If it fails, the form
    // is still open and is declined below.
    await answered;
    // Asked again, since the screen may have gone during the wait.
    if (isOver) return;
    const { secret } = state.getState();
    if (secret?.isOpen) declineSecret(secret);
    state.setState({ secret: { ...next, isOpen: true } });
  }

  function declineSecret({ id }: SecretRequest) {
    // The connections are loaded again whether or not the decline got through.
    const reload = () => refreshConnections();
    void ostrel.declineCredential(id).then(reload, reload);
  }

  /** Another one may be open by then. */
  function closeSecret(closed: SecretRequest | null) {
    const { secret } = state.getState();
    // The request stays in the store with `isOpen` false, so the form keeps its content while it
    // closes.
    if (secret && secret.id === closed?.id) state.setState({ secret: { ...secret, isOpen: false } });
  }

  /** The form stays until its answer has arrived. */
  function answerSecret(answer: () => Promise<unknown>): Promise<void> {
    // Remembered before the answer is sent, so that its arrival closes this form and not a later
    // one.
    const { secret } = state.getState();
    const arrived = answer().then(() => closeSecret(secret));
    // The caller still gets the failure through `arrived`. This copy swallows it, or a failed
    // answer would keep the next form from opening.
    answered = arrived.catch(() => {});
    return arrived;
  }

  return {
    state,
    connect,
    finish,
    answerSecret,
    dismissSecret(secret: SecretRequest) {
      closeSecret(secret);
      declineSecret(secret);
      // The next form needn't wait for an answer to the one just dismissed.
      answered = Promise.resolve();
    },
    /** The screen has gone. The server's side of what has begun lives on. */
    end() {
      // Set before the aborts, so whatever they wake already sees that the screen is over.
      isOver = true;
      for (const end of ends.values()) end.abort();
    },
  };
}

export type Connector = ReturnType<typeof createConnector>;

/**
 * Stands in when neither the server nor the card says what to fill in.
 */
const VALUE = { name: 'value', label: 'Value', secret: true };

const TOO_OLD = "This connection can't be set up from this version of the app. Update Ruvo AI and try again.";
