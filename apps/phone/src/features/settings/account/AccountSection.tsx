/*
 * Draws the account page from the account store and the work store, and opens the password sheet
 * either from its row or from a route parameter. The card for schools appears just for those who
 * may look after one. A new payment route order is sent through patchSettings, and the order shown
 * comes back from the stored settings.
 */
import { isSchoolAdmin } from '@ruvo/client/organization/school-admin';
import { routeOrderOf } from '@ruvo/client/payments/route-order';
import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { methodLabel } from '@ruvo/protocol/payments/payment-words';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { verbatim, type Words } from '#/design/text/verbatim';
import { RoutePreference } from '#/features/payments/RoutePreference';
import { patchSettings } from '#/features/settings/patch-settings';
import { useParams } from '#/features/shared/useParams';
import { PasswordSheet } from '#/features/sign-in/PasswordSheet';
import { PASSWORD_CLEARED_LEAD } from '#/features/sign-in/password-cleared';
import { useWork } from '#/features/work/work-store';
import { comma, joinedBy } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { OrganizationCard } from './OrganizationCard';
import { VerifyEmailRow } from './VerifyEmailRow';

/** Who is signed in, how they sign in, where they belong, and how Ruvo pays for them. */
export function AccountSection() {
  // The user may be absent. The name falls back with || so that an empty name shows a dash too,
  // while the email falls back with ?? to an empty subtitle.
  const user = useStore((state) => state.user);
  // Missing methods and an empty list mean different things: until there is a list the row
  // explains what cards are for, and with an empty list cardsIn invites the user to add one.
  const methods = useStore((state) => state.paymentMethods);
  const routes = useStore((state) => state.settings?.paymentRoutes);
  const isAdmin = useWork((state) => isSchoolAdmin(state.org));
  const password = usePasswordSheet();
  return (
    <TitledPage title="Account" lead="How you sign in, and how Ruvo pays for you.">
      <SectionTitle>You</SectionTitle>
      <Card>
        <Row
          icon="person-circle-outline"
          title={verbatim(user?.name || '—')}
          subtitle={verbatim(user?.email ?? '')}
        />
        <Row
          icon="lock-closed-outline"
          title="Password"
          subtitle={
            user?.hasPassword ? 'Signs you in on any device' : 'Set one to sign in without an email code'
          }
          onPress={() => password.open()}
        />
      </Card>
      <VerifyEmailRow />
      {isAdmin ? (
        <>
          <SectionTitle>School</SectionTitle>
          <Card>
            <Row
              icon="school-outline"
              title="School"
              subtitle="Classes, people, activity and policies"
              onPress={() => router.navigate('/learn/school')}
            />
          </Card>
        </>
      ) : null}
      <SectionTitle>Organization</SectionTitle>
      <OrganizationCard />
      <SectionTitle>Payments</SectionTitle>
      <Card>
        <Row
          icon="card-outline"
          title="Payment methods"
          subtitle={
            methods ? cardsIn(methods) : 'Cards Ruvo can pay with, only after you approve each payment.'
          }
          onPress={() => router.navigate('/payments/methods')}
        />
        <Row
          icon="receipt-outline"
          title="Payment history"
          subtitle="Receipts and refunds"
          onPress={() => router.navigate('/payments/history')}
        />
      </Card>
      <RoutePreference
        order={routeOrderOf(routes)}
        onChange={(paymentRoutes) => void patchSettings({ paymentRoutes })}
      />
      <PasswordSheet {...password.sheet} />
    </TitledPage>
  );
}

/**
 * Two methods labelled A and B, A being the default, read as "A (default)" and "B" with comma()
 * between them. The result is wrapped in verbatim because it is made of data, while the invitation
 * for an empty list is a fixed phrase.
 */
const cardsIn = (methods: PaymentMethod[]) =>
  methods.length > 0
    ? verbatim(joinedBy(comma(), ...methods.map(nameOf)))
    : 'Add a card for Ruvo to pay with';

/**
 * For a method that isn't the default, the last argument is false rather than a text, so just the
 * label is left to show.
 */
const nameOf = (method: PaymentMethod) =>
  joinedBy(' ', methodLabel(method), method.isDefault && `(${tr('default')})`);

/** A link can open it, once. */
function usePasswordSheet() {
  const { password } = useParams<{ password?: string }>();
  // The lead lives next to isOpen in one state, so that opening the sheet and choosing its words
  // can't come apart.
  const [shown, setShown] = useState<{ lead?: Words; isOpen: boolean }>({ isOpen: false });
  useEffect(() => {
    // With password=cleared the sheet opens with the lead about a cleared password; any other
    // non-empty value opens it without one. Removing the parameter then runs this effect again,
    // which stops here and leaves the sheet open. If the parameter stayed, mounting the page again
    // would open the sheet again.
    if (!password) return;
    setShown({ isOpen: true, lead: password === 'cleared' ? PASSWORD_CLEARED_LEAD : undefined });
    router.setParams({ password: undefined });
  }, [password]);
  return {
    // Replaces the whole state, so a lead left from a link is gone when the user opens the sheet
    // from the row.
    open: () => setShown({ isOpen: true }),
    sheet: {
      open: shown.isOpen,
      lead: shown.lead,
      // Keeps the lead while closing, so the words in the sheet don't change as it goes away.
      onClose: () => setShown(({ lead }) => ({ lead, isOpen: false })),
    },
  };
}
