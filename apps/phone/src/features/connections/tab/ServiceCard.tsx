/*
 * Draws one service: tile, name, what it unlocks, its status, the first control and whatever notes
 * or panels its state calls for. cardView turns the card into a label, a tone and an action, and
 * most of the branches follow from these. Nothing about the state is drawn until isKnown, so that
 * no card claims something the server hasn't said. The card keeps no state of its own:
 * ServiceControl, AccessPanel and DisconnectButton all report through the shared actions.
 */
import { memo, type ReactNode, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { RESIZING } from '#/design/motion/resizing';
import { Pill } from '#/design/status/Pill';
import { styles as kit } from '#/design/styles';
import { ErrorText } from '#/design/text/ErrorText';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { cardView } from '#/features/connections/card-view';
import { browserOffline } from '#/features/connections/connection-cards';
import { AccessPanel } from '#/features/connections/panels/AccessPanel';
import { ServiceTile } from '#/features/connections/ServiceTile';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { DisconnectButton } from './DisconnectButton';
import { ServiceControl, type ServiceControlProps } from './ServiceControl';

/**
 * It extends the control's props because the card spreads all of its own into ServiceControl.
 */
interface ServiceCardProps extends ServiceControlProps {
  ref?: Ref<View>;
  /** False until the server has said how things stand. */
  isKnown: boolean;
  /** A link has led here. */
  isMeant: boolean;
  /**
   * The last disconnect that failed was this card's. It clears when another disconnect is
   * confirmed.
   */
  hasFailed: boolean;
  /** What to do next while it is being connected. */
  panel: ReactNode;
}

/** A service, how it stands, and what can be done about that. */
export const ServiceCard = memo((props: ServiceCardProps) => {
  // Besides drawing the access panel, isOpen decides whether a card with permissions offers to
  // disconnect.
  const { card, isKnown, isMeant, isBusy, isOpen, hasFailed, panel, actions } = props;
  const { id, unlocks, kind, state, account, access } = card;
  const name = serviceName(card);
  const { label, tone, action, disabled } = cardView(card);
  const isConnected = state === 'connected';
  // From one and a half times the normal text size on, the row becomes a column, as name and
  // button would no longer fit side by side. The infinite cap means the person's full setting is
  // compared, not one already limited.
  const isStacked = useFontScale(Number.POSITIVE_INFINITY) >= 1.5;
  // Most services are like this: ninety pills would drown those that tell something.
  const isQuiet = tone === 'dim' && !isConnected;
  // A bot with an account may have "Open chat" as its first control, which leaves no room there
  // for disconnecting. So its disconnect button shows at the foot even while the card is closed.
  const isBot = kind === 'telegram_bot' && Boolean(account);
  // Built once and placed in one of two spots: inside the column when stacked, else on a line
  // below the row. It is null for quiet cards, whose label may stand as plain text beside the name
  // instead.
  const status =
    isKnown && !isQuiet ? (
      <View style={isStacked ? styles.stackedStatus : styles.status}>
        <Pill label={verbatim(label)} tone={tone} lines={4} />
      </View>
    ) : null;
  // The disconnect button has three cases. With access, it shows at the foot once the card is
  // open; for a bot with an account, it shows there at all times; for the rest, ServiceControl
  // offers it as the first control, so the foot stays empty and there aren't two.
  return (
    <Animated.View ref={props.ref} layout={RESIZING} style={[styles.card, isMeant && styles.meant]}>
      <View style={[styles.top, isStacked && styles.stacked]}>
        <ServiceTile service={card} faint={isKnown && disabled && !isConnected} />
        <View style={!isStacked && styles.texts}>
          <View style={styles.name}>
            <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={kit.rowTitle}>
              {verbatim(name)}
            </Text>
            {/* "Connect" says by itself that it isn't connected. */}
            {isKnown && isQuiet && (action === 'request' || kind === 'device_only') ? (
              <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.quiet}>
                {verbatim(label)}
              </Text>
            ) : null}
          </View>
          <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={styles.unlocks}>
            {verbatim(joined(...unlocks.map((unlock) => tr(unlock))))}
          </Text>
        </View>
        {isStacked ? status : null}
        {isKnown ? <ServiceControl {...props} /> : null}
      </View>
      {isStacked ? null : status}
      {isKnown && browserOffline(card) ? (
        <Text style={styles.note}>{id === 'safari' ? SAFARI_AWAY : CHROME_AWAY}</Text>
      ) : null}
      {isKnown && action === 'grant' ? <Text style={styles.note}>{GRANT}</Text> : null}
      {isOpen && isConnected ? (
        <AccessPanel
          card={card}
          busy={isBusy}
          onAllow={(more) => void actions.connect(card, { access: more })}
          onClose={() => actions.toggle(id)}
        />
      ) : null}
      {isKnown && action === 'disconnect' && ((access && isOpen) || isBot) ? (
        <View style={styles.end}>
          <DisconnectButton card={card} isBusy={isBusy} onPress={actions.disconnect} />
        </View>
      ) : null}
      <ErrorText>
        {hasFailed ? verbatim(trf("Couldn't disconnect {name}. Try again.", { name })) : null}
      </ErrorText>
      {panel}
    </Animated.View>
  );
});

/**
 * Stands for every offline browser card whose id isn't "safari".
 */
const CHROME_AWAY =
  'Open Chrome on that computer and click the Ruvo AI extension: it links again by itself. If the extension is gone, set it up again with the steps below.';
const SAFARI_AWAY = 'Open the Ruvo AI app on that Mac with Safari switched on: it links again by itself.';
/**
 * Shown with the action "grant", for which ServiceControl draws no button, so this note has to say
 * what to do.
 */
const GRANT =
  'Reconnect to grant new permissions Ruvo now uses (for example reading and searching your messages).';

/**
 * The border width stays the same whether or not a link leads here; only colours and depth change,
 * so the highlight doesn't shift the content.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: {
      ...depth.e1,
      padding: space(3),
      borderRadius: radius.lg,
      borderWidth: 1,
      backgroundColor: colors.surface,
    },
    meant: { ...depth.e2, backgroundColor: colors.float, borderColor: colors.borderStrong },
    top: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    stacked: { flexDirection: 'column', alignItems: 'flex-start' },
    texts: { flex: 1, minWidth: 0 },
    name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space(2) },
    quiet: { ...type.caption, color: colors.textDim },
    unlocks: { fontSize: size.label, lineHeight: 18, color: colors.textDim, marginTop: 1 },
    // In line with the name.
    status: { marginStart: 32 + space(3), marginTop: space(1.5) },
    // A long account name breaks there.
    stackedStatus: { maxWidth: '100%' },
    note: { ...type.small, color: colors.textDim, marginTop: space(3) },
    end: { alignItems: 'flex-end', marginTop: space(2) },
  }),
);
