import type { CredentialField } from '@ruvo/protocol/connections/catalog-entry';
import { siteHostFromInput } from '@ruvo/protocol/connections/social-sign-in';
import { useEffect, useMemo, useRef, useState } from 'react';
import { failureText } from '#/state/connection/friendly';
import type { Tell } from '#/state/connection/sure';
import { socialOffers } from './social-offers';

export type SecretAction = 'submit' | 'decline' | 'social';

export interface SecretAnswerProps {
  open: boolean;
  fields: readonly CredentialField[];
  /** The site is typed into the field "site", and decides which accounts it takes. */
  cardSocial?: boolean;
  onSubmit: (values: Record<string, string>, tell: Tell) => Promise<unknown>;
  onDecline?: (tell: Tell) => Promise<unknown>;
  /** The person signs in on the site by themselves. */
  onSocial?: (provider: string, site: string | undefined, tell: Tell) => Promise<unknown>;
  /** After an answer. */
  onClose?: () => void;
  /** Closed without one. Without this, `onClose` hears of it. */
  onDismiss?: () => void;
}

/** The field of a saved login whose text may leave the form: it says where the login belongs. */
const SITE_FIELD = 'site';

/** One answer at a time. What is typed stands in the fields and in here, apart from what is drawn. */
export function useSecretAnswer(props: SecretAnswerProps) {
  const { open, fields, cardSocial, onSubmit, onDecline, onSocial, onClose, onDismiss = onClose } = props;
  const typed = useRef(new Map<string, string>());
  const [filled, setFilled] = useState<ReadonlySet<string>>(new Set());
  const [site, setSite] = useState('');
  const [running, setRunning] = useState<SecretAction | null>(null);
  const [error, setError] = useState<string>();
  /** Nobody knows yet whether it has arrived. Whoever closes the form needn't wait for that. */
  const [isUnsure, setUnsure] = useState(false);
  /** Presses come faster than the screen is drawn. */
  const isLocked = useRef(false);

  useEffect(() => {
    if (!open) typed.current.clear();
  }, [open]);

  const host = cardSocial ? siteHostFromInput(site) : '';
  const providers = useMemo(() => socialOffers(host), [host]);

  function tell(message: string) {
    setError(message);
    setUnsure(true);
  }

  async function run(action: SecretAction, act: (tell: Tell) => Promise<unknown>) {
    if (isLocked.current) return;
    isLocked.current = true;
    setRunning(action);
    setError(undefined);
    try {
      await act(tell);
      typed.current.clear();
      onClose?.();
    } catch (failure) {
      setError(failureText(failure));
      isLocked.current = false;
    }
    setUnsure(false);
    setRunning(null);
  }

  return {
    running,
    canClose: running === null || isUnsure,
    error,
    host,
    providers,
    isBegun: filled.size > 0,
    isFilled: fields.every(({ name }) => filled.has(name)),
    type(name: string, text: string) {
      typed.current.set(name, text);
      if (name === SITE_FIELD) setSite(text);
      if (filled.has(name) === (text !== '')) return;
      const next = new Set(filled);
      if (text) next.add(name);
      else next.delete(name);
      setFilled(next);
    },
    submit: () => void run('submit', (tell) => onSubmit(Object.fromEntries(typed.current), tell)),
    decline: () => void run('decline', async (tell) => onDecline?.(tell)),
    choose: (provider: string) =>
      void run('social', async (tell) => onSocial?.(provider, host || undefined, tell)),
    dismiss() {
      if (isLocked.current && !isUnsure) return;
      isLocked.current = true;
      setUnsure(false);
      onDismiss?.();
    },
  };
}
