import { Modal } from 'react-native';

/** Holds what comes by itself, over whatever is open. */
export const TopLayer = Modal;
