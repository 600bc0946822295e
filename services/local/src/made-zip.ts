/*
 * Puts together a zip archive in memory: the file's header and content, its entry in the
 * directory, and the end record that says where the directory is.
 */
import { crc32 } from 'node:zlib';

/** An archive of one file, which it holds as it is. */
export function madeZip(name: string, text: string): Uint8Array<ArrayBuffer> {
  const [title, content] = [Buffer.from(name), Buffer.from(text)];
  // Both headers share these 26 bytes, so they are written once. Offsets count from behind the
  // signature. What stays zero includes the method, and 0 means stored without compression.
  const about = Buffer.alloc(26);
  about.writeUInt16LE(20, 0);
  about.writeUInt32LE(crc32(content), 10);
  about.writeUInt32LE(content.length, 14);
  // Packed and unpacked size are the same, as nothing is compressed.
  about.writeUInt32LE(content.length, 18);
  about.writeUInt16LE(title.length, 22);
  const file = Buffer.concat([Buffer.from('PK\x03\x04'), about, title, content]);
  // The last four of the 14 zero bytes are the offset of the file's header, which stands at the
  // very start.
  const entry = Buffer.concat([Buffer.from('PK\x01\x02\x14\x00'), about, Buffer.alloc(14), title]);
  const end = Buffer.alloc(18);
  end.writeUInt16LE(1, 4);
  end.writeUInt16LE(1, 6);
  end.writeUInt32LE(entry.length, 8);
  // The directory follows the file directly, so it begins where the file's bytes end.
  end.writeUInt32LE(file.length, 12);
  return new Uint8Array(Buffer.concat([file, entry, Buffer.from('PK\x05\x06'), end]));
}
