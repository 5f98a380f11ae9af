export type TrackColorKey = 'ugo' | 'odum' | 'enyi';

/** The colour key of an older group code. */
export function trackColorKey(group: string | null | undefined): TrackColorKey {
  switch (group) {
    case 'ENYI_C':
      return 'enyi';
    case 'ODUM_B':
    case 'MIXED_BC':
      return 'odum';
    default:
      return 'ugo';
  }
}
