/*
 * Picks the component that shows a step's detail. stepDetail turns the step and its browser frame
 * into one value, whose `view` names the kind and settles which other fields it has. The switch
 * then hands those fields on.
 */
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { verbatim } from '#/design/text/verbatim';
import { BrowserMini } from './BrowserMini';
import { ComputerShot } from './ComputerShot';
import { JsonView } from './JsonView';
import { MemoryEntries } from './MemoryEntries';
import { PageCard } from './PageCard';
import { SearchHits } from './SearchHits';
import { SentMessage } from './SentMessage';
import { stepDetail } from './step-detail';
import { Terminal } from './Terminal';

interface ToolDetailProps {
  c: ToolStep;
  /** What the browser showed after the step. */
  frame?: BrowserStepFrame;
  onOpenBrowser?: (stepId: string) => void;
}

/** A step looked at closely. */
export function ToolDetail({ c, frame, onOpenBrowser }: ToolDetailProps) {
  const detail = stepDetail(c, frame);
  // There is no default: a new kind of view in stepDetail needs a case here too.
  switch (detail.view) {
    case 'browser':
      // Without a handler onOpen stays undefined, rather than a function that does nothing.
      return <BrowserMini frame={detail.frame} onOpen={onOpenBrowser && (() => onOpenBrowser(c.id))} />;
    case 'computer':
      return <ComputerShot file={detail.file} name={detail.name ? verbatim(detail.name) : 'Your computer'} />;
    case 'terminal':
      // The detail brings the command and its output, while `running` comes from the step itself.
      return <Terminal {...detail} running={c.status === 'running'} />;
    case 'hits':
      return <SearchHits hits={detail.hits} />;
    case 'page':
      return <PageCard {...detail} />;
    case 'memory':
      return <MemoryEntries entries={detail.entries} />;
    case 'message':
      return <SentMessage {...detail} />;
    case 'raw':
      return <JsonView c={c} />;
  }
}
