/*
 * Puts together the devices screen: the cloud instance, the coding engine, links to the computer
 * screens, and the list of signed-in devices. It loads the devices and the engine when it mounts,
 * and the cards read the results from the store, so nothing is passed down to them as props.
 */
import { router } from 'expo-router';
import { useEffect } from 'react';
import { TitledPage } from '#/design/headers/TitledPage';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { refreshDevices, refreshEngine } from '#/state/lifecycle/account-loads';
import { retryInstance } from '#/state/lifecycle/wake-instance';
import { CloudCard } from './CloudCard';
import { DeviceList } from './DeviceList';
import { EngineCards } from './EngineCards';

/** Everything that runs Ruvo, or reaches it. */
export function DevicesSection() {
  // The empty dependency list makes this run on mount only. The instance isn't asked for here; the
  // pull to refresh below includes it.
  useEffect(() => {
    void refreshDevices();
    void refreshEngine();
  }, []);
  // The refresh hands back one promise for all three loads. It resolves when the last of them is
  // done, and rejects as soon as one does.
  return (
    <TitledPage
      title="Devices"
      lead="Ruvo's own computer, your computers, and where you are signed in."
      onRefresh={() => Promise.all([retryInstance(), refreshDevices(), refreshEngine()])}
    >
      <SectionTitle>Ruvo</SectionTitle>
      <CloudCard />
      <SectionTitle>Coding engine</SectionTitle>
      <EngineCards />
      <SectionTitle>Computers</SectionTitle>
      <Card>
        <Row
          icon="desktop-outline"
          title="Computers"
          subtitle="Status, approvals from your phone, emergency stop"
          onPress={() => router.navigate('/computers')}
        />
        <Row
          icon="add-circle-outline"
          title="Add a computer"
          subtitle="Open Ruvo on your Mac or PC, then scan its code"
          onPress={() => router.navigate('/computers/pair')}
        />
      </Card>
      <SectionTitle>Signed in on</SectionTitle>
      <DeviceList />
    </TitledPage>
  );
}
