import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { ConnectFlow } from '#/features/connections/flows/connect-flow';
import { AccountLinkPanel } from './AccountLinkPanel';
import { DeviceCodePanel } from './DeviceCodePanel';
import { ExtensionPanel } from './ExtensionPanel';
import { PanelButton, PanelButtons } from './PanelButtons';
import { PasteTokenPanel } from './PasteTokenPanel';
import { look } from './panel-look';
import { TelegramPanel } from './TelegramPanel';

/** Tells what to do next outside the app, and waits for it. Another flow needs another key. */
export const FlowPanel = ({ flow }: { flow: ConnectFlow }) => <PanelFrame>{contentOf(flow)}</PanelFrame>;

function contentOf(flow: ConnectFlow) {
  switch (flow.kind) {
    case 'telegram_bot':
      return <TelegramPanel flow={flow} />;
    case 'device_code':
      return <DeviceCodePanel flow={flow} />;
    case 'paste_token':
      return <PasteTokenPanel flow={flow} />;
    case 'instance_link':
      return <AccountLinkPanel flow={flow} />;
    case 'extension':
      return <ExtensionPanel flow={flow} />;
    case 'info':
      return (
        <>
          <Text style={look.text}>{verbatim(flow.message)}</Text>
          <PanelButtons>
            <PanelButton kind="ghost" title="OK" onPress={flow.host.close} />
          </PanelButtons>
        </>
      );
  }
}

/** Lies under what a card says of its service. */
export const PanelFrame = ({ children }: PropsWithChildren) => (
  <Animated.View entering={fade()} style={styles.panel}>
    {children}
  </Animated.View>
);

const styles = themed(() =>
  StyleSheet.create({
    panel: {
      gap: space(3),
      marginTop: space(3),
      paddingTop: space(3),
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
  }),
);
