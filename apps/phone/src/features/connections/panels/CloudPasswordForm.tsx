/*
 * Takes the cloud password and hands it to the flow, which answers whether to empty the field.
 * Hint and error both come from the flow's status, so a refusal shows up at the field through the
 * store and not through the form's own state.
 */
import { useStore } from 'zustand';
import { Field } from '#/design/fields/Field';
import { verbatim } from '#/design/text/verbatim';
import type { AccountLinkFlow } from '#/features/connections/flows/account-link-flow';
import { useTypedSecret } from '#/features/connections/secrets/typed-secret';
import { tr, trf } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';
import { CancelButton, PanelButton, PanelButtons } from './PanelButtons';

/** For a Telegram account that is protected by a second password. */
export function CloudPasswordForm({ flow: { state, cancel, sendPassword } }: { flow: AccountLinkFlow }) {
  const { hint, error } = useStore(state).status;
  const password = useTypedSecret();
  const { doing, run } = useDoing<'send'>();
  const busy = doing !== null;
  const submit = () =>
    run('send', async () => {
      // The field is emptied only when sendPassword returns something truthy. Otherwise what was
      // typed stays, to be corrected and sent again.
      if (await sendPassword(password.read())) password.clear();
    });
  return (
    <>
      <Field
        label={verbatim(hint ? trf('Telegram password (hint: {hint})', { hint }) : tr('Telegram password'))}
        error={error}
        editable={!busy}
        {...password.field}
        autoComplete="current-password"
        importantForAutofill="auto"
        textContentType="password"
      />
      <PanelButtons>
        <CancelButton onPress={cancel} />
        <PanelButton
          title="Continue"
          busy={busy}
          lack={password.isEmpty ? 'Fill in the field above first.' : null}
          onPress={() => void submit()}
        />
      </PanelButtons>
    </>
  );
}
