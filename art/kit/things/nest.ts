import { oval } from '../form.ts';
import { darker } from '../paint.ts';
import { groundShadow, type Halves, mark, shape } from '../pen.ts';

/** 170 wide; eggs lie in it at y -44, and a bird sits in it at y -30. */
export const nest = (): Halves => ({
  back: [groundShadow(0, 96), shape(darker('thatch', 0.35), oval(0, -46, 74, 18))],
  front: [
    shape('thatch', 'M-80-50Q0-22 80-50Q92-20 58-4Q0 8-58-4Q-92-20-80-50Z', {
      shade: 7,
      inside: mark(
        'M-80-34Q-10-6 60-40M-66-14Q0 8 74-24M-40-34L-74-8M-6-30L-34 2M34-34L2 4M64-40L36 0',
        2,
        'wood-dark',
      ),
    }),
    mark('M-78-46L-98-58M-74-24L-98-22M78-46L98-56M76-22L96-14M-30-2L-42 10', 3, 'wood-dark'),
  ],
});
