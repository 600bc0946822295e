/*
 * Draws the study item behind a link in an answer, choosing the card by the link's kind. The body
 * is a component of its own beneath an error boundary, so an error while it renders is caught
 * there and the rest of the chat stays. The boundary then shows a plain shell with a button to try
 * again.
 */
import type { EduLinkKind } from '@ruvo/protocol/learning/edu-link';
import type { EduCard } from '@ruvo/visuals/markdown/card-owners';
import { Component, type PropsWithChildren } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { invalidateEduCard } from '#/features/learning/card-cache';
import type { LearnTool } from '#/features/learning/kit/tools';
import { BatchCard } from './BatchCard';
import { DeckCard } from './DeckCard';
import { GradingCard } from './GradingCard';
import { QuizCard } from './QuizCard';
import { Shell } from './Shell';
import { SummaryCard } from './SummaryCard';

/**
 * Being a `Record` over the link kinds, this fails to compile if a kind has no tool. Assignments
 * and batches share one.
 */
const TOOLS: Record<EduLinkKind, LearnTool> = {
  quiz: 'quiz',
  deck: 'cards',
  assignment: 'grading',
  batch: 'grading',
  test: 'test',
  notes: 'notes',
  plan: 'plan',
  set: 'tutor',
};

/** The study item to which an answer links. */
export const EduLinkCard = (card: EduCard) => (
  <EduBoundary {...card}>
    <EduCardBody {...card} />
  </EduBoundary>
);

/**
 * Kinds without a card of their own, such as notes or a plan, end in the summary card.
 */
function EduCardBody({ kind, id, label }: EduCard) {
  switch (kind) {
    case 'quiz':
      return <QuizCard id={id} label={label} />;
    case 'deck':
      return <DeckCard id={id} label={label} />;
    case 'assignment':
      return <GradingCard id={id} label={label} />;
    case 'batch':
      return <BatchCard id={id} label={label} />;
    default:
      return <SummaryCard kind={kind} tool={TOOLS[kind]} id={id} label={label} />;
  }
}

/** A card that can't be drawn takes nothing with it. */
class EduBoundary extends Component<PropsWithChildren<EduCard>, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    const { kind, id } = this.props;
    console.error('[edu-card] render failed', kind, id, error);
  }

  override render() {
    const { kind, id, label, children } = this.props;
    if (!this.state.failed) return children;
    // The cached entry goes first: clearing `failed` mounts the card again, and it could otherwise
    // meet the same data that made it fail.
    const again = () => {
      invalidateEduCard(kind, id);
      this.setState({ failed: false });
    };
    return (
      <Shell
        tool={TOOLS[kind]}
        title={label ? verbatim(label) : 'Study item'}
        sub="Couldn't show this study card."
        right={<Button kind="ghost" size="sm" title="Try again" onPress={again} />}
      />
    );
  }
}
