/** Without accents and in lower case, so that "oku" finds Ọkụ on a keyboard without dots. */
export function searchKey(text: string): string {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();
}
