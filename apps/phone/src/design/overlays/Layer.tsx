import { Modal, type ModalProps } from 'react-native';

const ORIENTATIONS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

/** Lies over the whole screen, however the phone is held: by itself, an iPhone would turn it upright, and the app with it. */
export const Layer = (props: ModalProps) => (
  <Modal supportedOrientations={ORIENTATIONS} statusBarTranslucent navigationBarTranslucent {...props} />
);
