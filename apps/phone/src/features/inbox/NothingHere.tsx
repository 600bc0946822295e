/*
 * Fills the inbox when nothing waits in it. Users with a company or a shop get buttons to the
 * approvals kept there, and others a text on what would show up here.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Empty } from '#/design/surfaces/Empty';
import { space } from '#/design/theme';
import { useStores } from '#/features/stores/stores-state';
import { useWork } from '#/features/work/work-store';

/** An empty inbox. What companies and shops ask waits elsewhere: whoever has one finds the way there. */
export function NothingHere() {
  const org = useWork((state) => state.org);
  const stores = useStores();
  const hasStore = Boolean(stores?.length);
  // Also true while the company or the shops aren't known yet. "All clear" needs `org` to be
  // exactly null and a list of shops to be there, even an empty one; until then the title is the
  // more careful "Nothing here".
  if (!org && !hasStore) {
    return (
      <Empty
        icon="checkmark-done-outline"
        title={org === null && stores ? 'All clear' : 'Nothing here'}
        body="Approvals, credential requests, class invites and connection problems show up here."
      />
    );
  }
  // At least one of the two buttons is present, since the case with neither has returned above.
  const ways = (
    <View style={styles.ways}>
      {org ? (
        <Button
          kind="secondary"
          title="Work approvals"
          onPress={() => router.navigate('/work/approvals', { withAnchor: true })}
        />
      ) : null}
      {hasStore ? (
        <Button kind="secondary" title="Store approvals" onPress={() => router.navigate('/shopify')} />
      ) : null}
    </View>
  );
  return <Empty icon="file-tray-outline" title="Nothing here" action={ways} />;
}

const styles = StyleSheet.create({ ways: { gap: space(3) } });
