/*
 * Lets somebody request an export of the account's data, wait for it, and then download and share
 * it. `known` holds the server's latest answer and decides what the row says and what a tap does.
 * Requests and downloads both go through `attempt`, which allows one at a time and reports
 * failures; while an export is being prepared, a timer keeps asking for its state.
 */
import { isRefusal } from '@ruvo/client/calls/errors';
import { every } from '@ruvo/client/clock';
import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { tellFailure } from '#/features/shared/do-or-tell';
import { tr, trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { downloadExport } from '#/platform/exports';
import { inForeground } from '#/platform/foreground';
import { shareLocalFile } from '#/platform/share-file';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { API_URL } from '#/state/connection/server-choice';
import { sure } from '#/state/connection/sure';
import { withToken } from '#/state/connection/with-token';
import { type DataExport, dataExportIn, hasExpired, sizeText } from './data-export';

const LOOK_EVERY_MS = 15_000;
const ZIP = 'application/zip';
const TITLE = 'Download your data';
const EXPIRED = 'This download has expired. You can prepare a new one.';

/** Everything that the account holds, as a file to take away. */
export function DataExportRow() {
  // Undefined until the first look is over, and the row can't be tapped till then. Null means no
  // export is known, which is also what a failed first look leaves.
  const [known, setKnown] = useState<DataExport | null>();
  const [busy, setBusy] = useState(false);
  /** Ends the download that is under way. */
  const [stop, setStop] = useState<AbortController | null>(null);
  const isSeen = useScreenFocused();
  const isPreparing = known?.state === 'preparing';

  async function load() {
    // A failed request becomes undefined, to tell it from null, the answer that there is no
    // export.
    const answer = await ostrel.dataExport().then(dataExportIn, () => undefined);
    // What is being prepared still is, though nobody could be asked.
    setKnown((before) => (answer === undefined ? (before ?? null) : answer));
    return answer;
  }
  // Lets the effects call the current `load` without listing it as a dependency, which would
  // restart the timer on each render.
  const look = useEffectEvent(load);
  useEffect(() => void look(), []);
  useEffect(() => {
    if (!isPreparing || !isSeen) return;
    // The returned function stops the timer when the export is done or the screen loses focus. In
    // the background the ticks go on but ask nothing.
    return every(clock, LOOK_EVERY_MS, () => inForeground() && void look());
  }, [isPreparing, isSeen]);

  async function attempt(failed: Words, step: () => Promise<unknown>) {
    if (busy) return;
    // Taken before the step, so a failure is told for the account that started it, even if that
    // has ended since.
    const account = accountSignal();
    setBusy(true);
    // Errors end here, so `busy` is reset after a failure as well.
    await step().catch(async (error) => {
      // It may have expired, or another took its place.
      await load();
      tellFailure(failed, error, account);
    });
    setBusy(false);
  }
  /** It also ends with the account. */
  async function whileStoppable(load: (signal: AbortSignal) => Promise<string>) {
    const account = accountSignal();
    const ending = new AbortController();
    const end = () => ending.abort();
    account.addEventListener('abort', end);
    setStop(ending);
    try {
      // The `await` matters: without it, `finally` would remove the Stop button at once and
      // `catch` would miss a failed download.
      return await load(ending.signal);
    } catch (error) {
      // A 404 or 410 means that the file is gone, which the plain error wouldn't explain.
      throw isRefusal(error, 404, 410) ? new Error(EXPIRED) : error;
    } finally {
      account.removeEventListener('abort', end);
      setStop(null);
    }
  }
  const request = () =>
    void attempt("Couldn't start the download", async () => {
      async function look() {
        const now = dataExportIn(await ostrel.dataExport());
        // Only another id proves that a new export was made; the one already on screen doesn't
        // count.
        return now && now.id !== known?.id ? now : undefined;
      }
      setKnown(await sure(() => ostrel.requestDataExport().then(dataExportIn), look));
    });
  const download = ({ id, size, createdAt }: DataExport) =>
    void attempt("Couldn't download", async () => {
      // `2026-05-01T09:30:00Z` gives `2026-05-01`. Anything but digits and hyphens is removed, so
      // an odd date can't put a slash into the file name.
      const name = `ruvo-ai-data-${createdAt.slice(0, 10).replace(/[^\d-]/g, '')}.zip`;
      const url = `${API_URL}/v1/account/export/${encodeURIComponent(id)}/download`;
      const file = await whileStoppable((signal) =>
        withToken((headers) => downloadExport({ name, url, headers, size, signal })),
      );
      // By now `stop` is null again, so there is no Stop button while the file is being shared,
      // though the row stays busy.
      await shareLocalFile(file, name, ZIP, tr('Your Ruvo AI data'));
    });

  const isWorking = busy || isPreparing;
  const isReady = known?.state === 'ready' && !hasExpired(known);
  // Once expired, an export no longer counts as ready, and the same tap prepares a new one.
  const act = isReady ? () => download(known) : request;
  return (
    <Card style={{ marginTop: space(3) }}>
      <Row
        icon="download-outline"
        title={TITLE}
        subtitle={subtitleOf(known)}
        onPress={known === undefined || isWorking ? undefined : act}
        right={isWorking ? <Spinner color={colors.textDim} /> : undefined}
      />
      {stop || (isReady && !busy) ? (
        <Button
          kind="ghost"
          size="sm"
          title={stop ? 'Stop' : 'New download'}
          accessibilityLabel={stop ? speak('Stop', TITLE) : undefined}
          onPress={stop ? () => stop.abort() : request}
          style={{ alignSelf: 'flex-end' }}
        />
      ) : null}
    </Card>
  );
}

function subtitleOf(known: DataExport | null | undefined): Words {
  switch (known?.state) {
    case 'preparing':
      return "Preparing... we'll email you when it's ready";
    case 'ready': {
      if (hasExpired(known)) return EXPIRED;
      const size = sizeText(known.size);
      // A missing date parses to NaN, and the text then leaves out "until".
      const until = Date.parse(known.expiresAt ?? '');
      if (Number.isNaN(until)) return verbatim(trf('Ready to download ({size})', { size }));
      const date = new Date(until).toLocaleDateString();
      return verbatim(trf('Ready to download ({size}) until {date}', { size, date }));
    }
    case 'failed':
      return "We couldn't prepare your download. Try again.";
    default:
      return 'Chats, memory, files, activity and payment history in one file';
  }
}
