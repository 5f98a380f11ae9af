/** The word specs of a list, which are parted by commas; line breaks in it mean nothing. */
export function specsOf(list: string): string[] {
  return list
    .split(',')
    .map(spec => spec.trim().replace(/\s+/g, ' '))
    .filter(Boolean);
}

/** The word that a spec spells: `s t o pp^ + ed/t` is stopped. */
export function lettersOf(spec: string): string {
  return spec.replace(/\/[a-z_]+|[^a-z]/g, '');
}
