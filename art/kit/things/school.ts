import { box, join } from '../form.ts';
import { times } from '../geometry.ts';
import { type Drawing, groundShadow, mark, put, shape } from '../pen.ts';
import { openBook } from './books.ts';

/** A long, low house with a flag and a book over its door, 360 wide. */
export const schoolHouse = (): Drawing => [
  groundShadow(0, 190),
  mark('M150-190L150-330', 5, 'iron'),
  shape('leaf', box(152, -328, 20, 40, 0)),
  shape('white', box(172, -328, 20, 40, 0)),
  shape('leaf', box(192, -328, 20, 40, 0)),
  shape('cream', box(-170, -150, 340, 150, 0), { shade: 8 }),
  shape('red', 'M-150-224L150-224L196-144L-196-144Z', {
    inside: mark(times(9, i => `M${i * 36 - 144}-226L${i * 46 - 184}-142`).join(''), 2),
  }),
  shape('wood-dark', box(-32, -100, 64, 100, 0)),
  shape('sky', join(box(-140, -108, 70, 52, 0), box(70, -108, 70, 52, 0))),
  mark('M-105-108L-105-56M105-108L105-56', 2.2),
  put(openBook(), { at: [0, -184], k: 0.62 }),
];
