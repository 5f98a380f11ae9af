/**
 * As data addresses in one script: few books need any, and 140 files would slow every installation. Those
 * of UTF-8 and UTF-32, the largest, stay out: the PDF format doesn't know them.
 */
export const CHARACTER_MAPS = import.meta.glob<string>(
  ['/node_modules/pdfjs-dist/cmaps/*.bcmap', '!**/*-UTF{8,32}-*'],
  { query: '?url&inline', import: 'default', eager: true, exhaustive: true },
);
