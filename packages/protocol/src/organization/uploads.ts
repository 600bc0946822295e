// What may be uploaded into an organization's spaces.

export const UPLOAD_EXTENSIONS = [
  'pdf',
  'docx',
  'xlsx',
  'md',
  'markdown',
  'txt',
  'html',
  'htm',
  'csv',
] as const;
export const MAX_UPLOAD_BYTES = 20 * 1024 * 1024;
export const MAX_UPLOAD_FILES = 20;
