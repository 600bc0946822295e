/*
 * Lays out one file as a row: picture or icon, name and a line of detail, then a control at the
 * end. The caller passes in how the lookup went, and the row turns that into its words, its
 * control and whether it can be pressed. Opening and sharing come from `useFileActions`.
 */
import type { FileKind } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { StyleSheet } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { Target } from '#/design/buttons/Target';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { Found } from '#/features/files/cache/useLookup';
import { tr, trf } from '#/i18n/lookup';
import { FileSurface } from './FileSurface';
import { FileTexts } from './FileTexts';
import { ShareButton } from './ShareButton';
import { Thumb } from './Thumb';
import { useFileActions } from './useFileActions';

interface FileRowProps {
  /** Left out while nobody knows it. */
  id?: string;
  name: string;
  kind: FileKind;
  /** What there is to say of it. */
  facts: string;
  hasThumb?: boolean;
  /** For other apps; looked up when left out. */
  named?: Pick<FileInfo, 'name' | 'mime'>;
  failure?: Found<unknown>['failure'];
  retry?: () => void;
  /** Shows it in this app. */
  onPress?: () => void;
}

/** A file as a card that opens it, with a button to share it. */
export function FileRow(props: FileRowProps) {
  // An empty id stands for a file that isn't known yet. The row can't be pressed then, and its
  // share button shows as busy.
  const { id = '', name, kind, facts, hasThumb = false, named, failure, retry, onPress } = props;
  const { opening, open, sharing, share, sheet } = useFileActions(id, name, named);
  // Opening goes before a failure, and a failure before the facts.
  const detail = opening ? tr('Opening…') : failure ? tr(FAILURES[failure]) : facts;
  const press = onPress ?? open;
  // Picked by `failure`, or `none` without one. For a file that is gone it is null, and
  // `FileSurface` then leaves out the end and its margin.
  const end = {
    none: <ShareButton name={name} busy={sharing || !id} onPress={share} />,
    gone: null,
    unreachable: <IconButton icon="refresh-outline" label="Try again" onPress={retry} />,
  };
  // After a failure the label is the bare name, since a promise to open it would be wrong.
  return (
    <FileSurface end={end[failure ?? 'none']}>
      <Target
        label={speak(verbatim(failure ? name : trf('Open {name}', { name })), verbatim(detail))}
        disabled={!id || Boolean(failure)}
        busy={opening}
        onPress={() => {
          tap();
          press();
        }}
        onActivate={press}
        style={({ pressed }) => [styles.target, pressed && { backgroundColor: colors.hover }]}
      >
        <Thumb id={id} kind={kind} hasThumb={hasThumb} />
        <FileTexts name={name} detail={detail} />
      </Target>
      {sheet}
    </FileSurface>
  );
}

const FAILURES = { gone: 'Not available', unreachable: 'Not available yet' } as const;

/**
 * The target is as high as the least height of `FileSurface` and takes all the width its end
 * leaves, so nearly the whole card can be pressed.
 */
const styles = themed(() =>
  StyleSheet.create({
    target: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 68,
      padding: space(3),
      borderRadius: radius.lg,
    },
  }),
);
