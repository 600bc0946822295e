/*
 * Draws the hold button in several settings, each with its own handler. The first one counts its
 * approvals on the page, while the others wait for a moment or fail after it. The switch and the
 * question number are state of the page and reach the first button as props.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Toggle } from '#/design/fields/Toggle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { HoldToApprove } from '#/features/approvals/HoldToApprove';
import { Specimen } from '#/gallery/Specimen';

/**
 * Resolves after 1.5 seconds, so a button that awaits it has time to show that it is busy.
 */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 1500));

/**
 * Waits before it throws, so the promise is pending for 1.5 seconds and then rejects with this
 * message.
 */
const fail = async () => {
  await aMoment();
  throw new Error('The price has changed. Look at it again.');
};

export function Holds() {
  // Raised through an updater function, so two approvals before the next drawing still count as
  // two.
  const [approved, setApproved] = useState(0);
  const [isOff, setOff] = useState(false);
  const [question, setQuestion] = useState(1);
  return (
    <>
      <Specimen title="For a second">
        <HoldToApprove
          testID="hold"
          biometric={false}
          disabled={isOff}
          prompt={`Question ${question}`}
          onApproved={() => setApproved((times) => times + 1)}
        />
        <Text testID="approved" style={type.small}>
          {verbatim(`Approved ${approved} times`)}
        </Text>
        <Button
          kind="secondary"
          title={verbatim('Another question')}
          onPress={() => setQuestion(question + 1)}
        />
        <Toggle label={verbatim('Switched off')} value={isOff} onValueChange={setOff} />
      </Specimen>
      <Specimen title="Compact">
        <HoldToApprove compact biometric={false} label="Hold to allow" onApproved={aMoment} />
      </Specimen>
      <Specimen title="It fails">
        <HoldToApprove biometric={false} verifiesInside label="Hold to pay" onApproved={fail} />
      </Specimen>
      <Specimen title="Only its owner may">
        <HoldToApprove label="Hold to connect" onApproved={aMoment} />
      </Specimen>
      <Specimen title="Switched off">
        <HoldToApprove biometric={false} disabled onApproved={aMoment} />
      </Specimen>
    </>
  );
}
