/*
 * Shows the steps of photographing homework without a camera or a server: the camera pane with its
 * fallback, the shutter controls, the matching of pages to questions, and the two endings.
 * Everything is built once from constants when the module loads, and the component holds no state.
 * The same assignment and photos run through several of the specimens.
 */
import type { Assignment } from '@ruvo/protocol/learning/class-answers';
import { StyleSheet, View } from 'react-native';
import { StageButton } from '#/features/files/scan/StageButton';
import { CameraPane } from '#/features/learning/capture/CameraPane';
import { CaptureControls } from '#/features/learning/capture/CaptureControls';
import { Ended, Sent } from '#/features/learning/capture/CaptureEnds';
import { CaptureTop } from '#/features/learning/capture/CaptureTop';
import { homework } from '#/features/learning/capture/homework';
import { MatchPages } from '#/features/learning/capture/MatchPages';
import type { CaptureShot } from '#/features/learning/capture/shots';
import { PICTURE } from '#/gallery/page-picture';
import { Specimen } from '#/gallery/Specimen';

const nothing = () => {};
/**
 * A promise that never settles, as its executor calls neither resolve nor reject. Whatever waits
 * for it stays waiting, so no specimen moves on to a success or a failure.
 */
const never = () => new Promise<never>(nothing);

/**
 * The order counts: the matching below takes the first two shots, the sent and the uploading one.
 * Each status is also its shot's key, so none may occur twice.
 */
const STATUSES = ['sent', 'uploading', 'error', 'missing', 'local'] as const;
/**
 * One photo for each status, so that the strip shows them all at once. They share a picture,
 * except the missing one, which has none to show.
 */
const SHOTS = STATUSES.map(
  (status): CaptureShot => ({
    key: status,
    status,
    uri: status === 'missing' ? '' : PICTURE,
    w: 640,
    h: 640,
    mime: 'image/png',
  }),
);

/**
 * Six questions, two of them parts of the same number, under a title too long for one line. The
 * label doubles as the id, which is why the matches below can name questions by their labels.
 */
const ESSAY: Assignment = {
  id: 'essay',
  title: 'What the lighthouse keeper wrote in the winter of the great storm',
  kind: 'worksheet',
  status: 'published',
  dueAt: null,
  points: 10,
  questions: ['1', '2a', '2b', '3', '4', '5'].map((label) => ({
    id: label,
    label,
    points: 2,
    prompt_md: '',
  })),
};

/**
 * Starts with two pages already matched: the first answers 1 and 2a, the second 2b, 3 and 4.
 * Question 5 is left over, so the page shows an unmatched one too. There is one list per shot, so
 * both must be changed together. The controller isn't kept, so the signal can't be aborted, and
 * every call is one that never settles. Being made at load, this object is shared by each mount of
 * the page.
 */
const work = homework(ESSAY.id, {
  pages: {
    shots: SHOTS.slice(0, 2),
    matches: [
      ['1', '2a'],
      ['2b', '3', '4'],
    ],
  },
  account: new AbortController().signal,
  calls: { createCapture: never, capture: never, submit: never, submissions: never, closeCapture: never },
  sendPhoto: never,
  // Takes the new value as it is and stores nothing anywhere.
  keep: (_before, now) => now,
});

/** What becomes of photographed pages. The camera's picture is left out. */
export const Capturing = () => (
  <>
    <Specimen title="Without a camera, and a page didn’t arrive" bare>
      <View style={styles.screen}>
        <CameraPane
          place={{ kind: 'homework', id: ESSAY.id }}
          onTaking={nothing}
          shots={SHOTS}
          onPhoto={nothing}
          onRetake={nothing}
          onDelete={nothing}
          trouble="Can't reach Ruvo AI. Check your connection."
          top={<CaptureTop title={ESSAY.title} text="Photograph each page, in order" onClose={nothing} />}
          action={<StageButton icon="paper-plane-outline" title="Done" onPress={nothing} />}
        />
      </View>
    </Specimen>
    <Specimen title="Controls of the camera" bare>
      <View style={styles.dark}>
        <CaptureControls count={1} canShoot onShoot={nothing} onPick={nothing} />
        <CaptureControls count={30} canShoot={false} onShoot={nothing} onPick={nothing} />
      </View>
    </Specimen>
    <Specimen title="Which page answers what" bare>
      <View style={styles.screen}>
        <MatchPages assignment={ESSAY} work={work} onSubmit={nothing} onBack={nothing} />
      </View>
    </Specimen>
    <Specimen title="All photos have arrived" bare>
      <Sent count={4} target="Physics notes" />
    </Specimen>
    <Specimen title="The laptop waits no more" bare>
      <Ended why="expired" lost={2} />
    </Specimen>
  </>
);

/**
 * The panes are made to fill a screen, so screen gives them a fixed height within the page. The
 * black behind the controls stands in for the camera's picture.
 */
const styles = StyleSheet.create({
  screen: { height: 760 },
  dark: { gap: 24, paddingVertical: 24, backgroundColor: '#000000' },
});
