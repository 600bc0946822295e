import { describeTool, type ToolIcon } from '@ruvo/client/transcript/tool-descriptions';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { say } from '#/i18n/say';

interface StepWords {
  icon: ToolIcon;
  /** What the step does, or did. */
  phrase: string;
  /** What it is about; a stored file goes by its own name instead. */
  target?: string;
  fileId?: string;
}

export function stepWords({ name, args, preview, status, result }: ToolStep): StepWords {
  const { icon } = describeTool(name, args, preview);
  // The file was shared all the same, though nobody got a public link to it.
  const isPrivate = name === 'share_file' && Boolean(recordOf(result?.json).link_error);
  const words = describeTool(name, isPrivate ? { ...args, public: false } : args, preview, say);
  const phrase = status === 'running' ? words.running : words.done;
  // A command or a script is for those who look closer.
  if (icon === 'terminal' || icon === 'code') return { icon, phrase };
  return { icon, phrase, target: words.target, fileId: words.fileId };
}
