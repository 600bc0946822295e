/*
 * Shows a film as a card, with a still and a play button on its screen and the name, facts and
 * share button below. The film state drives the screen: null until a press, 'loading' while the
 * file is brought into the cache, then the address that Film plays. A failure in fetching or in
 * playing leads back to null, so the play button returns and the next press starts over.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { cachedFile } from '#/features/files/cache/file-cache';
import { useThumb } from '#/features/files/cache/useCachedFile';
import { FILE_MAX_WIDTH } from '#/features/files/cards/FileSurface';
import { FileTexts } from '#/features/files/cards/FileTexts';
import { ShareButton } from '#/features/files/cards/ShareButton';
import { useFileActions } from '#/features/files/cards/useFileActions';
import { Picture } from '#/features/files/pictures/Picture';
import { doOrTell } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { Film } from './Film';
import type { PlayerProps } from './player-props';

/**
 * Shape of the screen when width or height is missing or zero. A film of 1080 by 1920 gets 0.5625
 * instead, within the greatest height set in the styles.
 */
const USUAL_RATIO = 16 / 9;
const FAILURE = "Couldn't open this file.";

/** A film that plays where it stands, once somebody wants it. */
export function FilmCard({ file, facts, hasThumb }: PlayerProps) {
  const { id, name, width, height } = file;
  const [film, setFilm] = useState<string | 'loading' | null>(null);
  const { value: still } = useThumb(hasThumb ? id : null);
  const { sharing, share, sheet } = useFileActions(id, name, file);

  // Loading is set before anything is awaited, so the button is busy from the press on. The
  // address is set inside load, and so only after the file has arrived.
  const play = async () => {
    setFilm('loading');
    const load = async () => setFilm(await cachedFile(id, { name }));
    // Without this step back, a failed fetch would leave the card at 'loading', with a button that
    // stays busy.
    if (!(await doOrTell(verbatim(name), load, FAILURE))) setFilm(null);
  };
  // Film calls this when it can't play what was fetched. By then doOrTell is long done, so the
  // failure needs a notice of its own.
  const giveUp = () => {
    setFilm(null);
    // It also fails when the film is wiped with its account.
    if (!accountSignal().aborted) void notice(verbatim(name), FAILURE);
  };
  // The word 'loading' is truthy as well, so it has to be ruled out before film can count as an
  // address. Film itself is null on phones, where playerOf doesn't choose this card.
  return (
    <View style={styles.card}>
      <View style={[styles.screen, { aspectRatio: width && height ? width / height : USUAL_RATIO }]}>
        {still ? <Picture source={still} /> : null}
        {film && film !== 'loading' && Film ? (
          <Film uri={film} label={name} onError={giveUp} />
        ) : (
          <IconButton
            icon="play"
            label={verbatim(trf('Play {name}', { name }))}
            busy={film === 'loading'}
            size={60}
            iconSize={26}
            color="#FFFFFF"
            bg="rgba(0,0,0,0.55)"
            onPress={play}
          />
        )}
      </View>
      <View style={styles.below}>
        <FileTexts name={name} detail={facts} />
        <ShareButton name={name} busy={sharing} onPress={share} />
      </View>
      {sheet}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: {
      width: '100%',
      maxWidth: FILE_MAX_WIDTH,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    screen: {
      maxHeight: 360,
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      borderTopLeftRadius: radius.lg,
      borderTopRightRadius: radius.lg,
      backgroundColor: colors.term,
    },
    below: { flexDirection: 'row', alignItems: 'center', gap: space(2), padding: space(3) },
  }),
);
