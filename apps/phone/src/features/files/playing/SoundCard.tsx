/*
 * Shows a recording with a button to play or pause it, and with a slider once its length is known.
 * The card holds no playing state of its own: it reads the one sound kept in now-playing, and gets
 * null unless that sound belongs to its file. Presses and slider moves go to the same module, and
 * what they change comes back through its store. So when another card starts to play, this one
 * returns to its silent look by itself.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { SliderTrack } from '#/design/fields/SliderTrack';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FileSurface } from '#/features/files/cards/FileSurface';
import { FileTexts } from '#/features/files/cards/FileTexts';
import { ShareButton } from '#/features/files/cards/ShareButton';
import { useFileActions } from '#/features/files/cards/useFileActions';
import { doOrTell } from '#/features/shared/do-or-tell';
import { trf } from '#/i18n/lookup';
import { clockText } from './clock-text';
import { pauseSound, playSound, seekSound, useNowPlaying } from './now-playing';
import type { PlayerProps } from './player-props';

/** A recording or piece of music that plays where it stands. */
export function SoundCard({ file, facts }: PlayerProps) {
  const { id, name } = file;
  const now = useNowPlaying(id);
  const { sharing, share, sheet } = useFileActions(id, name, file);
  // Null, for a card whose sound isn't the current one, counts as not playing.
  const isPlaying = now?.isPlaying === true;

  // Playing may have to fetch the file first, which can fail, so it goes through doOrTell; pausing
  // acts on a sound that is already open. After a pause, playSound finds the same id and goes on
  // with the open sound instead of fetching again.
  const press = () =>
    isPlaying
      ? pauseSound()
      : doOrTell(verbatim(name), () => playSound(id, name), "Couldn't open this file.");
  return (
    <FileSurface end={<ShareButton name={name} busy={sharing} onPress={share} />}>
      <View style={styles.content}>
        <IconButton
          icon={isPlaying ? 'pause' : 'play'}
          label={verbatim(trf(isPlaying ? 'Pause {name}' : 'Play {name}', { name }))}
          busy={now?.isLoading === true}
          size={44}
          color={colors.accentStrong}
          bg={colors.accentSoft}
          onPress={press}
        />
        <FileTexts name={name} detail={facts}>
          {now && now.duration > 0 ? (
            <Progress name={name} position={now.position} duration={now.duration} />
          ) : null}
        </FileTexts>
      </View>
      {sheet}
    </FileSurface>
  );
}

/**
 * Stands only on the card whose sound is the current one. That matters because seekSound takes no
 * id and moves whatever sound is open. The duration has to be above zero, or the slider would have
 * no range; it is still zero while the file loads, so the slider comes later than the card.
 */
function Progress({ name, position, duration }: { name: string; position: number; duration: number }) {
  // At 65 of 200 seconds this is "1:05 / 3:20". The slider and the text beside it get the same
  // words.
  const times = `${clockText(position)} / ${clockText(duration)}`;
  return (
    <View style={styles.progress}>
      <SliderTrack
        label={verbatim(name)}
        shown={times}
        min={0}
        max={duration}
        value={position}
        onChange={seekSound}
        thumb={12}
        height={18}
      />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.times}>
        {verbatim(times)}
      </Text>
    </View>
  );
}

/**
 * Figures of equal width keep the slider from changing its length as the time counts up.
 */
const styles = themed(() =>
  StyleSheet.create({
    content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space(3), padding: space(3) },
    // Time runs to the right in every language.
    progress: { flexDirection: 'row', alignItems: 'center', gap: space(3), direction: 'ltr' },
    times: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
