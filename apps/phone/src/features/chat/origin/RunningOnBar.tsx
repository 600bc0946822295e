import { Dot } from '#/design/status/Dot';
import { NoticeBar } from '#/design/status/NoticeBar';
import { verbatim } from '#/design/text/verbatim';
import { trf } from '#/i18n/lookup';

interface RunningOnBarProps {
  /** Where the run that the chat follows goes on. */
  name: string | null;
  reconnecting: boolean;
}

/** Tells, while the connection is down, that a run elsewhere isn't. */
export const RunningOnBar = ({ name, reconnecting }: RunningOnBarProps) => (
  <NoticeBar
    tone="warn"
    mark={<Dot size={6} tone="warn" />}
    text={name && reconnecting ? verbatim(catchesUp(name)) : null}
  />
);

const catchesUp = (name: string) =>
  trf('Reconnecting. {name} keeps working, and this view catches up when the connection is back.', { name });
