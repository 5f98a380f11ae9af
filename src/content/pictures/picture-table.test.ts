/*
 * Checks that known ids yield both addresses and unknown ones `null`.
 */
import { expect, test } from 'vitest';
import { linePictureUrl, PICTURE_IDS, pictureUrl } from './picture-table.ts';

test('every picture has the address of a colour file and of a line file, also the smallest', () => {
  expect(PICTURE_IDS, 'run npm run draw').toHaveLength(174);
  for (const id of PICTURE_IDS) {
    expect(pictureUrl(id)).toContain(`/pictures-color/${id}.svg`);
    expect(linePictureUrl(id)).toContain(`/pictures/${id}.svg`);
  }
});

test('the ids are in the order of their character codes', () => {
  expect([PICTURE_IDS[0], PICTURE_IDS.at(-1)]).toEqual(['ph-L05-bus', 'ph-tap']);
});

// `ph-l05-bus` differs from a real id only in case, and `constructor` would be found on a plain
// object but not in a `Map`.
test.each(['ph-club-door', 'ph-l05-bus', 'library:gdl-801:2', 'constructor', ''])(
  '"%s" has no picture',
  id => {
    expect([pictureUrl(id), linePictureUrl(id)]).toEqual([null, null]);
  },
);
