import { Field } from '#/design/fields/Field';
import type { PasteTokenFlow } from '#/features/connections/flows/paste-token-flow';
import { openPage } from '#/features/connections/open-link';
import { useTypedSecret } from '#/features/connections/secrets/typed-secret';
import { useDoing } from '#/state/useDoing';
import { CancelButton, PanelButton, PanelButtons } from './PanelButtons';

export function PasteTokenPanel({ flow: { host, start, complete } }: { flow: PasteTokenFlow }) {
  const token = useTypedSecret();
  const { doing, error, run } = useDoing<'send'>();
  const busy = doing !== null;
  const submit = () => run('send', (tell) => complete(token.read().trim(), tell));
  return (
    <>
      {start.authorizeUrl ? (
        <PanelButton
          kind="secondary"
          icon="open-outline"
          title="Open sign-in page"
          onPress={() => openPage(start.authorizeUrl)}
        />
      ) : null}
      <Field
        label={host.card.fields?.[0]?.label ?? 'Token'}
        placeholder="Paste here"
        error={error}
        editable={!busy}
        {...token.field}
      />
      <PanelButtons>
        <CancelButton onPress={host.close} />
        <PanelButton
          title="Connect"
          busy={busy}
          lack={token.isBlank ? 'Fill in the field above first.' : null}
          onPress={() => void submit()}
        />
      </PanelButtons>
    </>
  );
}
