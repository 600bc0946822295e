/*
 * Asks before a fact or a topic is deleted; the caller deletes only when the answer is truthy.
 */
import { factForYou } from '@ruvo/protocol/memory/fact-for-you';
import type { MemoryNode } from '@ruvo/protocol/memory/memory-records';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { factCount } from '#/features/memory/fact-words';
import { trf } from '#/i18n/lookup';

export const confirmDeletion = {
  // Shown in the wording that editing uses: "The user likes tea." reads "You like tea."
  ofFact: (text: string) =>
    confirm({
      title: 'Delete fact?',
      message: verbatim(factForYou(text)),
      action: 'Delete',
      destructive: true,
    }),

  // Children decide the wording, so a topic without any isn't said to have something under it.
  ofTopic(title: string, { children, count }: MemoryNode) {
    const facts = factCount(count);
    return confirm({
      title: verbatim(trf('Delete {title}?', { title })),
      message: verbatim(
        children.length > 0
          ? trf('This deletes it and everything under it ({facts}). Ruvo will forget them.', { facts })
          : trf('This deletes {facts}. Ruvo will forget them.', { facts }),
      ),
      action: 'Delete',
      destructive: true,
    });
  },
};
