/** The names of the files that lie directly in a folder, without their ending, sorted. */
export function shippedNames(files: readonly string[], folder: string, ending: string): string[] {
  return files
    .filter(file => file.startsWith(folder) && file.endsWith(ending))
    .map(file => file.slice(folder.length, -ending.length))
    .filter(name => !name.includes('/'))
    .sort();
}
