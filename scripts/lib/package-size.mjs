const MB = 1_000_000;
const LIMIT_MB = 35;

/** A file belongs to the first share that fits. The little books' pictures lie in JSON files. */
const SHARES = [
  {
    name: 'pictures',
    mb: 15,
    files: /\.(svg|png|webp|jpe?g)$|^book-art\/|^assets\/pages-.*\.json$/,
  },
  { name: 'sounds and clips', mb: 11, files: /^audio\/|\.(opus|webm|wav)$/ },
  { name: 'all else', mb: 9, files: /./ },
];

/** What a device has to fetch and keep, in words. One share may run over while the whole stays within. */
export function packageSize(files) {
  const shareOf = ({ url }) => SHARES.find(share => share.files.test(url));
  const lines = SHARES.map(share => {
    const bytes = bytesOf(files.filter(file => shareOf(file) === share));
    return `  ${share.name}: ${against(bytes, share.mb, 'more than its share')}`;
  });
  const total = bytesOf(files);
  return {
    text: [
      `Offline package, ${files.length} files: ${against(total, LIMIT_MB, 'too large')}`,
      ...lines,
    ].join('\n'),
    isTooLarge: total > LIMIT_MB * MB,
  };
}

function bytesOf(files) {
  return files.reduce((sum, { size }) => sum + size, 0);
}

function against(bytes, mb, ifOver) {
  return `${(bytes / MB).toFixed(1)} of ${mb} MB${bytes > mb * MB ? ` (${ifOver})` : ''}`;
}
