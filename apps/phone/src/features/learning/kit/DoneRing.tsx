import { CheckMark } from '#/design/icons/CheckMark';
import { Ring } from '#/design/status/Ring';

/** The picture of a page that says that nothing is left to do. */
export const DoneRing = () => (
  <Ring share={1} size={120}>
    <CheckMark size={44} />
  </Ring>
);
