const KEEP_ADDRESS_MS = 60_000;

/** Saves a file through the browser's download. */
export function saveBlob(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
  // Some browsers read the file only after the click has returned.
  setTimeout(() => URL.revokeObjectURL(link.href), KEEP_ADDRESS_MS);
}
