/*
 * Shows the confirmation of a pairing for a computer and for a browser, and then the view that
 * reads a code. The callbacks are stubs and the data is fixed, so nothing here pairs anything.
 */
import type { PairInfo } from '@ruvo/client/computers/pair-facts';
import { StyleSheet, View } from 'react-native';
import { PairConfirm } from '#/features/computers/pairing/PairConfirm';
import { PairScan } from '#/features/computers/pairing/PairScan';
import { Specimen } from '#/gallery/Specimen';

const nothing = () => {};
/**
 * Spread before the other props, so a specimen can replace a value: the browser's hint of
 * "Cancelled." wins over the null here.
 */
const asked = { hint: null, busy: false, connect: async () => {}, decline: nothing };
const scanned = { hint: null, busy: false, typed: null, type: nothing, submit: nothing, read: nothing };

const STUDIO: PairInfo = {
  name: 'Studio',
  os: 'Darwin 23.1.0',
  requester: { ip: '203.0.113.7', agent: 'ruvo-app/2.3.0' },
};
/**
 * The name is long and also holds U+202E, which makes the text after it run from right to left.
 */
const BROWSER: PairInfo = {
  name: 'Chrome on the old computer in the attic\u202E that runs the backups',
  os: 'Linux',
  platform: 'browser',
};

/** The steps by which a computer joins the account. */
export const Pairing = () => (
  <>
    <Specimen title="A computer" bare>
      <PairConfirm {...asked} code="ABCD-2345" info={STUDIO} />
    </Specimen>
    <Specimen title="A browser with a long name, after a failure" bare>
      <PairConfirm {...asked} code="ABCD-2345" info={BROWSER} hint="Cancelled." />
    </Specimen>
    <Specimen title="Reading a code" bare>
      <View style={styles.screen}>
        <PairScan {...scanned} />
      </View>
    </Specimen>
  </>
);

const styles = StyleSheet.create({ screen: { height: 700 } });
