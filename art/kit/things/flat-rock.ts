import { type Drawing, mark, shape } from '../pen.ts';

/** 220 wide, with a flat top 80 above the ground. */
export const flatRock = (): Drawing =>
  shape('stone', 'M-110 0L-100-46L-68-80L52-82L96-54L112 0Q0 12-110 0Z', {
    shade: 12,
    inside: mark('M52-82L44-50L62-28M-68-80L-56-52M-30-22L-6-28', 2),
  });
