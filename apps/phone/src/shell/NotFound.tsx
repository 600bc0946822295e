import { router } from 'expo-router';
import { Button } from '#/design/Button';
import { Ruvo } from '#/design/brand/Ruvo';
import { MessagePage } from '#/design/MessagePage';
import { useStore } from '#/state/account-store';

export function NotFound() {
  const home = useStore(({ signedIn }) => (signedIn ? '/' : '/sign-in'));
  return (
    <MessagePage
      picture={<Ruvo pose="peek" size={96} />}
      title="That page isn't here"
      text="The link may be old. Let's get you back to Ruvo."
    >
      <Button title="Go to Home" onPress={() => router.dismissTo(home)} />
    </MessagePage>
  );
}
