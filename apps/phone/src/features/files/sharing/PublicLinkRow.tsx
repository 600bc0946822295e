/*
 * Shows one public link with its address, its expiry and buttons to copy or stop it, and shrinks
 * to a line of text once the link no longer works. What is drawn follows from three things: the
 * link as given, the file's links as the server lists them, and what this row has done itself. The
 * list is fetched when the file is known, and stopping runs from the question through the request
 * to a new phase.
 */
import { LINK_STRINGS } from '@ruvo/client/files/link-texts';
import { type FileLink, fileLinkState } from '@ruvo/protocol/files/public-links';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { useCopy } from '#/design/buttons/useCopy';
import { TextInput } from '#/design/fields/TextInput';
import { CheckMark } from '#/design/icons/CheckMark';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { announce } from '#/design/text/announce';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { colors, font, height, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FILE_MAX_WIDTH } from '#/features/files/cards/FileSurface';
import { doOrTell } from '#/features/shared/do-or-tell';
import { ostrel } from '#/state/connection/ostrel';
import { confirmStop } from './confirm-stop';
import { activeLinks, stopLink } from './public-links';
import { withDate } from './with-date';

/** A link that the assistant made, for as long as it works. */
export function PublicLinkRow({ link }: { link: FileLink }) {
  const { id, fileId, url, expiresAt } = link;
  // Null until the list arrives, and it stays null if the server has no public links or the
  // look-up fails. An empty list is different: the server answered and knows of none.
  const [live, setLive] = useState<FileLink[] | null>(null);
  // Only what happened in this row. A link stopped elsewhere or expired shows through
  // fileLinkState instead.
  const [phase, setPhase] = useState<'live' | 'stopping' | 'stopped'>('live');
  const [copied, copy] = useCopy(url);

  useEffect(() => {
    // Without a file there is nothing to ask for, and the state rests on the link and the time
    // alone.
    if (!fileId) return;
    // Belongs to this run of the effect. After a change of file or an unmount, a late answer finds
    // it false and is dropped.
    let isCurrent = true;
    // A failure is swallowed, because the row can still be drawn from the link itself.
    activeLinks(fileId).then(
      (links) => isCurrent && setLive(links),
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [fileId]);

  const stop = async () => {
    // Nothing changes before the answer, so a "no" leaves the row as it was.
    if (!(await confirmStop())) return;
    setPhase('stopping');
    const isStopped = await doOrTell(LINK_STRINGS.stop, () => stopLink(id));
    // When stopping didn't succeed, the row goes back to live, which brings the button back for
    // another try.
    setPhase(isStopped ? 'stopped' : 'live');
    // Spoken as well, since the card with the button that was just pressed disappears.
    if (isStopped) announce(LINK_STRINGS.stopped);
  };

  // The row's own stop comes first: link and live were fetched before it and would still call the
  // link live. Expiry is measured by the server's time, so a phone with a wrong clock doesn't
  // misjudge it.
  const state = phase === 'stopped' ? phase : fileLinkState(link, live, ostrel.serverTime.now());
  // The state doubles as the key of its text, so each state other than live needs an entry in
  // LINK_STRINGS. This return must stay below the hooks, which React needs in the same order at
  // every render.
  if (state !== 'live') return <Text style={type.small}>{LINK_STRINGS[state]}</Text>;
  return (
    <Card style={styles.card}>
      <View style={styles.line}>
        <View style={styles.address}>
          <Icon name="link-outline" size={16} color={colors.textDim} />
          <TextInput
            readOnly
            selectTextOnFocus
            value={url}
            aria-label={LINK_STRINGS.copyLink}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={styles.url}
          />
        </View>
        <Button
          kind="secondary"
          size="sm"
          icon={copied ? undefined : 'copy-outline'}
          leading={copied ? <CheckMark size={14} /> : null}
          title={copied ? LINK_STRINGS.copiedShort : LINK_STRINGS.copy}
          onPress={copy}
        />
      </View>
      <View style={[styles.line, styles.below]}>
        <Text style={styles.expires}>{withDate(LINK_STRINGS.expires, expiresAt)}</Text>
        <Press
          accessibilityLabel={LINK_STRINGS.stop}
          disabled={phase === 'stopping'}
          busy={phase === 'stopping'}
          dim={false}
          hitSlop={{ top: 13, bottom: 13, left: 8, right: 8 }}
          onPress={stop}
        >
          {phase === 'stopping' ? (
            <Spinner size={16} color={colors.dangerText} />
          ) : (
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.stop}>
              {LINK_STRINGS.stop}
            </Text>
          )}
        </Press>
      </View>
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3), maxWidth: FILE_MAX_WIDTH, padding: space(3) },
    line: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    address: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    // An address runs from the left in every language.
    url: {
      flex: 1,
      minWidth: 0,
      minHeight: height.lg,
      paddingVertical: 0,
      fontFamily: font.mono,
      fontSize: size.label,
      color: colors.text,
      direction: 'ltr',
    },
    below: { justifyContent: 'space-between', flexWrap: 'wrap', paddingHorizontal: space(1) },
    expires: { ...type.small, flexShrink: 1 },
    stop: { ...type.small, fontWeight: weight.medium, color: colors.dangerText },
  }),
);
