import { expect, it } from 'vitest';
import { encodeWav } from './wav.ts';

it('a sound becomes a 16-bit mono file whose header tells its length', () => {
  const file = encodeWav([0, 0.5, -1, 2], 16_000);
  expect(Buffer.from(file).toString('hex')).toBe(
    [
      '52494646',
      '2c000000',
      '57415645',
      '666d7420',
      '10000000',
      '0100',
      '0100',
      '803e0000',
      '007d0000',
      '0200',
      '1000',
      '64617461',
      '08000000',
      '0000',
      '0040',
      '0180',
      'ff7f',
    ].join(''),
  );
});
