/*
 * Lays out cards, chips, thumbnails and link rows for files in many conditions, from pictures and
 * documents to ones that are slow, gone or offline. Some components receive a path with the file's
 * id as its middle part, others receive the id itself, and the same ids recur so that one file can
 * be compared across them.
 */
import { View } from 'react-native';
import { space } from '#/design/theme';
import { FileCard } from '#/features/files/cards/FileCard';
import { FileChip } from '#/features/files/cards/FileChip';
import { LookedUpCard } from '#/features/files/cards/LookedUpCard';
import { MediaFileCard } from '#/features/files/cards/MediaFileCard';
import { AttachmentThumb } from '#/features/files/pictures/AttachmentThumb';
import { FileImage } from '#/features/files/pictures/FileImage';
import { PublicLinkRow } from '#/features/files/sharing/PublicLinkRow';
import { Specimen } from '#/gallery/Specimen';
import '#/gallery/pretended-files';

/**
 * Milliseconds in a day: 24 × 60 × 60 × 1000.
 */
const DAY = 86_400_000;

/**
 * The expiry is counted from the moment of rendering, so the samples don't age: 7 gives a link
 * that lasts another week, and -1 one that ran out yesterday. Both share the same address and
 * differ in id and expiry.
 */
const link = (id: string, days: number) => ({
  id,
  url: 'https://ruvo.example/f/3fK9sQ2mTz8vLw1Xn5Rb7Yc4Hd6Jg0Pa',
  expiresAt: new Date(Date.now() + days * DAY).toISOString(),
});

/**
 * Nothing is imported by name from pretended-files, so it is there purely for what it does when
 * loaded, and the import must stay although no line refers to it. FileCard is handed its size or
 * summary directly, whereas LookedUpCard gets only an id and a name. The id "f_report" also
 * appears under the name notes.md, which shows a name that differs from the one used elsewhere.
 */
export const Files = () => (
  <>
    <Specimen title="Pictures" bare>
      <MediaFileCard path="/out/f_evening/evening-on-the-river.png" />
      <MediaFileCard path="/out/f_receipt/receipt.png" />
      <FileImage id="f_evening" alt="A boat in the evening" />
    </Specimen>
    <Specimen title="Sound and film" bare>
      <LookedUpCard id="f_song" name="Birdsong" />
      <LookedUpCard id="f_film" name="The boat" />
    </Specimen>
    <Specimen title="Documents" bare>
      <LookedUpCard id="f_report" name="The report" />
      <LookedUpCard id="f_slides" name="Slides" />
      <LookedUpCard id="f_long" name="The law" />
      <FileCard id="f_sheet" name="Einnahmen und Ausgaben.xlsx" size={41_984} />
      <FileCard
        id="f_evening"
        name="evening-on-the-river.png"
        summary="The river at eight, seen from the bridge"
      />
      <FileCard id="f_report" name="notes.md" />
    </Specimen>
    <Specimen title="Loading, gone and out of reach" bare>
      <MediaFileCard path="/out/f_slow/plan.pdf" />
      <MediaFileCard path="/out/f_gone/plan.pdf" />
      <LookedUpCard id="f_offline" name="Minutes.docx" />
      <MediaFileCard path="/out/f_slow/photo.jpg" />
      <MediaFileCard path="/out/f_offline/photo.jpg" />
      <FileImage id="f_gone" alt="A photo" />
    </Specimen>
    <Specimen title="Where there is little room" across>
      <FileChip id="f_report" name="Annual report 2026.pdf" />
      <FileChip id="f_evening" name="evening.png" />
      <FileChip
        id="f_long"
        name="Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung.docx"
      />
    </Specimen>
    <Specimen title="Sent with a message" bare>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space(2) }}>
        <AttachmentThumb id="f_evening" name="evening.png" size={92} />
        <AttachmentThumb id="f_receipt" name="receipt.png" />
        <AttachmentThumb id="f_slow" name="photo.jpg" />
        <AttachmentThumb id="f_report" name="Annual report 2026.pdf" />
      </View>
    </Specimen>
    <Specimen title="A public link" bare>
      <PublicLinkRow link={link('works', 7)} />
      <PublicLinkRow link={link('over', -1)} />
    </Specimen>
  </>
);
