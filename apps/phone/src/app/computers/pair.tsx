export { PairMac as default } from '#/features/computers/pairing/PairMac';
