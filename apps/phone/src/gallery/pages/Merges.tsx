/*
 * Draws sample merges and a history as live cards. The first card gets a chat whose send function
 * writes to the page, so what it sends can be read below it. Two buttons take that card away and
 * back, and raise its version.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { LiveSample } from '#/gallery/LiveSample';
import { HISTORY, MERGES } from '#/gallery/merge-samples';
import { Specimen } from '#/gallery/Specimen';

/** Conflicts and histories, and what is sent of them. */
export function Merges() {
  // Holds the last thing sent; while it is empty, "Nothing sent" is shown instead.
  const [sent, setSent] = useState('');
  // When false, the card is unmounted and not just hidden, so its own component state is lost.
  const [inSight, setInSight] = useState(true);
  const [version, setVersion] = useState(1);
  // Kept in state so that the card gets the same object at each drawing.
  const [chat] = useState({ send: setSent });
  return (
    <>
      <Specimen title="Conflicts" bare>
        <Button
          small
          kind="secondary"
          title={verbatim(inSight ? 'Scroll away' : 'Come back')}
          onPress={() => setInSight(!inSight)}
        />
        <Button
          small
          kind="secondary"
          title={verbatim('New version')}
          onPress={() => setVersion(version + 1)}
        />
        {inSight ? <LiveSample id="ten" version={version} spec={MERGES.ten} chat={chat} /> : null}
        <Text testID="sent" style={type.small}>
          {verbatim(sent || 'Nothing sent')}
        </Text>
        <LiveSample id="arabic-merge" spec={MERGES.arabic} />
        <LiveSample id="solved" spec={MERGES.solved} />
      </Specimen>
      <Specimen title="History" bare>
        <LiveSample id="history" spec={HISTORY} />
      </Specimen>
    </>
  );
}
