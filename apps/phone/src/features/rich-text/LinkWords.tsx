/*
 * Gives words in a text the look and the press action that fit their link. `linkTo` tries the
 * kinds in a fixed order: study items, stored files, media paths, then everything else. What opens
 * the first three comes from `studyViews` and `fileViews`, which may be empty; such links are then
 * drawn as plain words.
 */
import { MEDIA_SCHEME, mediaPathOf } from '@ruvo/protocol/files/media-links';
import { OSTREL_FILE_SCHEME, ostrelFileId } from '@ruvo/protocol/files/stored-file-link';
import { parseEduLink } from '@ruvo/protocol/learning/edu-link';
import { isMorvaneHref } from '@ruvo/visuals/markdown/edu-links';
import { use } from 'react';
import { StyleSheet } from 'react-native';
import { Text, type TextProps } from '#/design/text/Text';
import { colors, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerContext, AnsweredAt, fileViews, studyViews } from '#/state/link-views';
import { leadingTo, pressed } from './link-props';

interface LinkWordsProps {
  href: string;
  label: string;
  children: TextProps['children'];
}

/** Words that lead somewhere, if they do. */
export function LinkWords({ href, label, children }: LinkWordsProps) {
  const [style, props] = linkTo(href, label, use(AnswerContext), use(AnsweredAt));
  return (
    <Text style={style} {...props}>
      {children}
    </Text>
  );
}

/**
 * An empty pair means plain words: neither a style nor props reach the `Text`.
 */
function linkTo(
  href: string,
  label: string,
  answer: string,
  answeredAt?: number,
): [style?: object, props?: object] {
  const item = parseEduLink(href);
  const study = studyViews.get();
  // A study link ends here in either case, so it never falls through to the look of a web link.
  if (item) return study ? [styles.web, pressed(() => study.openItem(item.kind, item.id))] : [];
  const id = ostrelFileId(href);
  const path = mediaPathOf(href);
  const files = fileViews.get();
  if (files && id) return [styles.file, pressed(() => files.openStored(id, label || 'File'))];
  if (files && path) return [styles.file, pressed(() => files.openMediaPath(path, answer, answeredAt))];
  // Has to stand after the file cases and before the last line. It catches the app's own links
  // that nothing above could open, which would otherwise be underlined like web links.
  if (href.startsWith(OSTREL_FILE_SCHEME) || href.startsWith(MEDIA_SCHEME) || isMorvaneHref(href)) return [];
  // Only these four schemes get an action. Any other address, such as "page.html", looks like a
  // link and has the role of one, but no press handler from here.
  return [styles.web, /^(?:https?|mailto|tel):/.test(href) ? leadingTo(href) : { role: 'link' }];
}

const styles = themed(() =>
  StyleSheet.create({
    web: { color: colors.accent, textDecorationLine: 'underline' },
    file: { color: colors.accent, fontWeight: weight.medium },
  }),
);
