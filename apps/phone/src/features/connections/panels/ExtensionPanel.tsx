/*
 * Guides the person through letting in a browser: how to install, a link to copy, and a field for
 * the code that the browser shows. The flow's connected store decides what is on screen: while it
 * is null the code form shows, and once it holds a name, a pill takes the form's place. Chrome
 * gets a single sentence, any other browser a numbered list of steps.
 */
import { normalizePairCode } from '@ruvo/client/computers/pair-code';
import { useState } from 'react';
import { useStore } from 'zustand';
import { useCopy } from '#/design/buttons/useCopy';
import { Field } from '#/design/fields/Field';
import { Pill } from '#/design/status/Pill';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import type { ExtensionFlow } from '#/features/connections/flows/extension-flow';
import { inOwnDigits } from '#/i18n/digits';
import { trf } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';
import { CancelButton, PanelButton, PanelButtons } from './PanelButtons';
import { look } from './panel-look';

export function ExtensionPanel({ flow }: { flow: ExtensionFlow }) {
  const { browser, steps, installUrl } = flow.start;
  // Set by the flow's approve after the pairing went through. It is compared with null, so any
  // string at all counts as connected.
  const name = useStore(flow.connected);
  return (
    <>
      {browser === 'chrome' ? (
        <Text style={look.text}>{verbatim(trf(IN_CHROME, { address: shownAddress(installUrl) }))}</Text>
      ) : (
        <>
          <Text style={look.text}>Mac only. On your Mac:</Text>
          {steps.map((step, index) => (
            <Text key={step} style={look.text}>
              {verbatim(`${inOwnDigits(String(index + 1))}. ${step}`)}
            </Text>
          ))}
        </>
      )}
      <CopyLink flow={flow} />
      <Live style={look.news}>
        {name === null ? null : (
          <Pill tone="ok" lines={3} label={verbatim(trf('{name} connected', { name }))} />
        )}
      </Live>
      {name === null ? <CodeForm flow={flow} /> : null}
    </>
  );
}

/**
 * The placeholder is filled in by trf when the panel renders.
 */
const IN_CHROME =
  'On your computer, install Ruvo AI for Chrome from {address}, click Connect, then enter the code here. (Or click Allow in the tab it opens.)';

const shownAddress = (url: string) => url.replace(/^https?:\/\//, '').replace(/#.*$/s, '');

/**
 * 2147483647, the longest delay that JavaScript timers commonly accept, about 24.8 days in
 * milliseconds. A larger one can overflow and fire at once.
 */
const FOR_GOOD = 2 ** 31 - 1;

function CopyLink({ flow: { start } }: { flow: ExtensionFlow }) {
  const isChrome = start.browser === 'chrome';
  // For Chrome, undefined leaves the time to useCopy. Otherwise the title itself changes to say
  // what to do next, so it has to stay.
  const [copied, copy] = useCopy(start.installUrl, isChrome ? undefined : FOR_GOOD);
  if (isChrome) {
    return (
      <PanelButton
        kind="ghost"
        icon={copied ? 'checkmark' : 'copy-outline'}
        title="Copy download link"
        onPress={() => void copy()}
      />
    );
  }
  return (
    <PanelButton
      kind="secondary"
      icon={copied ? 'checkmark' : 'copy-outline'}
      title={copied ? 'Link copied. Open it on your Mac' : 'Get Ruvo AI for Mac'}
      onPress={() => void copy()}
    />
  );
}

/**
 * Keeps the raw text in the field and sends a tidied form of it. If the person declines the
 * question, approve returns without an error: the form stays, with the code still in it.
 */
function CodeForm({ flow: { start, host, approve } }: { flow: ExtensionFlow }) {
  const [code, setCode] = useState('');
  const { doing, error, run } = useDoing<'send'>();
  const busy = doing !== null;
  // Text that can't be normalized is still trimmed, put in capitals and sent, so the person hears
  // why it was refused. Only an empty result holds the button back.
  const typed = normalizePairCode(code) ?? code.trim().toUpperCase();
  // When approve fails, it throws a ready sentence, which run turns into the error shown at the
  // field.
  const submit = () => run('send', (tell) => approve(typed, tell));
  return (
    <>
      <Field
        label={
          start.browser === 'chrome'
            ? 'Code shown by the extension'
            : 'Code shown in the Ruvo AI app on your Mac'
        }
        placeholder={verbatim('ABCD-2345')}
        value={code}
        onChangeText={setCode}
        autoCapitalize="characters"
        autoComplete="off"
        error={error}
        editable={!busy}
      />
      <PanelButtons>
        <CancelButton onPress={host.close} />
        <PanelButton
          title="Approve"
          busy={busy}
          lack={typed === '' ? 'Fill in the field above first.' : null}
          onPress={() => void submit()}
        />
      </PanelButtons>
    </>
  );
}
