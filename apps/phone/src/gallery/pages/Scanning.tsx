/*
 * Lays out the scanner's code cards and controls without a camera. Sample payloads go through the
 * real classifyCode before they reach CodeCard, so these specimens follow any change in how codes
 * are read. The controls get one made-up scanning state, which the two CameraOff specimens vary by
 * its pages.
 */
import { StyleSheet, View } from 'react-native';
import { CameraOff } from '#/features/files/scan/CameraOff';
import { CodeCard } from '#/features/files/scan/CodeCard';
import { Controls } from '#/features/files/scan/Controls';
import { classifyCode } from '#/features/files/scan/classify-code';
import { PICTURE } from '#/gallery/page-picture';
import { Specimen } from '#/gallery/Specimen';

/**
 * Raw text as a code would hold it, under the title of its specimen. The last is a contact card
 * with its begin and end but no fields between them.
 */
const CODES = {
  'An insecure link': 'http://menu.cafe-olimpia.example/today?table=7',
  'A network': 'WIFI:T:WPA;S:Café Olímpia;P:secret;;',
  'An event': 'BEGIN:VEVENT\nSUMMARY:Regatta\nDTSTART:20300614T093000',
  'A contact without a name': 'BEGIN:VCARD\nEND:VCARD',
};

const nothing = () => {};
/**
 * Returns a promise that is already resolved, for handlers whose caller may wait for them.
 */
const later = async () => {};

const page = { uri: PICTURE, w: 640, h: 640 };
/**
 * The second page is a copy, so the two entries are different objects although they show the same
 * picture. Controls takes these fields as separate props, CameraOff as one object.
 */
const scanning = {
  camera: { current: null },
  pages: [page, { ...page }],
  busy: false,
  code: null,
  shoot: later,
  choose: later,
  finish: later,
  read: later,
  keepScanning: nothing,
  remove: nothing,
  suggest: later,
};

/** Parts of the scanner. The camera's picture behind them is left out. */
export const Scanning = () => (
  <>
    {Object.entries(CODES).map(([title, payload]) => (
      <Specimen key={title} title={title} bare>
        <CodeCard code={classifyCode(payload)} onSuggestion={nothing} onDismiss={nothing} />
      </Specimen>
    ))}
    <Specimen title="Two pages" bare>
      <View style={styles.dark}>
        <Controls {...scanning} />
      </View>
    </Specimen>
    <Specimen title="Nobody has allowed the camera yet" bare>
      <View style={styles.dark}>
        <CameraOff mayAsk onAsk={nothing} scanning={{ ...scanning, pages: [] }} />
      </View>
    </Specimen>
    <Specimen title="The camera is off, and a photo was chosen" bare>
      <View style={styles.dark}>
        <CameraOff mayAsk={false} onAsk={nothing} scanning={{ ...scanning, pages: [page] }} />
      </View>
    </Specimen>
  </>
);

/**
 * A fixed black where the camera's picture would be, independent of the theme.
 */
const styles = StyleSheet.create({ dark: { backgroundColor: '#000000' } });
