/*
 * Leads through the choice of a server in two sheets, of which at most one is open. Continue runs
 * `proceed`: the cloud is chosen at once, while an address is parsed, asked what server it is, and
 * then shown in TrustSheet. Only Connect there passes the discovered server to chooseServer. Both
 * steps go through `run`, so they share one busy flag and one problem, and the sheet that is open
 * shows it.
 */
import { parseServerAddress } from '@ruvo/client/servers/server-address';
import { discoverServer, type ServerDiscovery } from '@ruvo/client/servers/server-discovery';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { EXAMPLE_SERVER } from '#/i18n/examples';
import { httpFetch } from '#/platform/http';
import { chooseServer } from '#/state/connection/choose-server';
import { currentServer, PLAIN_HTTP } from '#/state/connection/server-choice';
import { Appear } from './Appear';
import { ErrorLine } from './ErrorLine';
import { CLOUD, problemOf, SERVER_PROBLEMS, type ServerProblem } from './server-words';
import { TrustSheet } from './TrustSheet';

interface ServerPickerProps {
  open: boolean;
  onClose: () => void;
}

/** Chooses between the hosted service and a server of one's own, which has to be trusted first. */
export function ServerPicker({ open, onClose }: ServerPickerProps) {
  // These two initial values are read once per mount. ServerControl gives the picker a new key for
  // each visit, which is what keeps them up to date.
  const [ownServer, setOwnServer] = useState(() => currentServer() !== null);
  const [address, setAddress] = useState(() => currentServer()?.origin ?? '');
  // Holds the answer to the last discovery and also decides whether TrustSheet is mounted. Going
  // back leaves it set; the next Continue clears it and asks the server again.
  const [found, setFound] = useState<ServerDiscovery | null>(null);
  // Picks the visible sheet: false shows the choice, true the question of trust.
  const [trusting, setTrusting] = useState(false);
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<ServerProblem | null>(null);

  // Runs one action at a time and ignores a call while busy. An action reports a problem either by
  // returning it or by failing, which problemOf translates; undefined becomes null and clears the
  // error. Since the catch comes before setBusy(false), a failed action still frees the buttons.
  const run = async (action: () => Promise<ServerProblem | undefined>) => {
    if (busy) return;
    setBusy(true);
    setProblem(null);
    setProblem((await action().catch(problemOf)) ?? null);
    setBusy(false);
  };

  const proceed = async (): Promise<ServerProblem | undefined> => {
    if (!ownServer) {
      // Only a change from an own server needs chooseServer. If the cloud is in use already, there
      // is nothing to switch and the picker just closes.
      if (currentServer()) await chooseServer(null);
      else onClose();
      return;
    }
    // A throw in here rejects the promise of this async function, so `run` shows it like a failed
    // request.
    const { origin, insecure } = parseServerAddress(address);
    // Stops before any request is made. Where PLAIN_HTTP is false, an insecure address ends here
    // with the problem 'noHttp'.
    if (insecure && !PLAIN_HTTP) return 'noHttp';
    // Trust given to an earlier answer doesn't count for this one.
    setFound(null);
    setFound(await discoverServer(origin, httpFetch));
    // Reached only after discovery has succeeded; a failure leaves the first sheet open with the
    // address still in it.
    setTrusting(true);
  };

  // Neither sheet can be dismissed while an action runs, so its outcome still has a place to
  // appear.
  const close = () => {
    if (!busy) onClose();
  };
  const error = problem ? SERVER_PROBLEMS[problem] : undefined;
  return (
    <>
      <Sheet
        open={open && !trusting}
        onClose={close}
        title="Choose a server"
        footer={<Button title="Continue" busy={busy} onPress={() => void run(proceed)} />}
      >
        <Text style={styles.note}>Your password, messages and files go to the server you choose.</Text>
        <SheetOption
          label={verbatim(CLOUD)}
          description="The Ruvo AI service. This is the default."
          selected={!ownServer}
          onPress={() => {
            setOwnServer(false);
            setProblem(null);
          }}
        />
        <SheetOption
          label="Self-hosted server"
          description="A Ruvo server that you or your team runs."
          selected={ownServer}
          onPress={() => setOwnServer(true)}
        />
        <View style={styles.own}>
          {ownServer ? (
            <Appear>
              <Field
                label="Server address"
                formError={error ? { id: 'server-error', text: error } : undefined}
                placeholder={EXAMPLE_SERVER}
                autoFocus={!address}
                value={address}
                onChangeText={(text) => {
                  setAddress(text);
                  setProblem(null);
                }}
                keyboardType="url"
                autoComplete="off"
                enterKeyHint="go"
                blurOnSubmit={false}
                onSubmitEditing={() => void run(proceed)}
              />
            </Appear>
          ) : null}
          <ErrorLine id="server-error" busy={busy}>
            {error}
          </ErrorLine>
        </View>
      </Sheet>
      {found ? (
        <TrustSheet
          server={found}
          open={open && trusting}
          busy={busy}
          error={error}
          onClose={close}
          onConnect={() =>
            void run(async () => {
              await chooseServer(found);
              return undefined;
            })
          }
          onBack={() => {
            setTrusting(false);
            setProblem(null);
          }}
        />
      ) : null}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    note: { ...type.body, marginBottom: space(2) },
    own: { paddingTop: space(2) },
  }),
);
