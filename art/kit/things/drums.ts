/*
 * Draws one drum split into a back and a front layer, so that whatever is put between them seems
 * to sit in the hole. The back holds the shadow, the far skin and the dark tear; the front paints
 * the body and the near part of the skin over it.
 */
import { oval } from '../form.ts';
import { darker } from '../paint.ts';
import { cover, groundShadow, type Halves, mark, motif, shape, solid } from '../pen.ts';

/** A big drum with a hole in its skin, seen from a little above. The hole is at (0, -190). */
export function tornDrum(): Halves {
  // The near edge of the tear. Its curve returns as the top of the band drawn last, so change both
  // together.
  const lip =
    'M-110-186C-100-132 100-132 110-186L60-182L40-166L16-176L-6-160L-30-174L-52-164L-62-182Z';
  return {
    back: [
      groundShadow(0, 110),
      shape('drum-skin', oval(0, -188, 110, 42)),
      solid(
        'M-62-180L-78-194L-48-198L-44-216L-14-206L6-220L24-206L54-212L54-196L78-192L60-178L44-150L-54-150Z',
        darker('soil', 0.5),
      ),
    ],
    front: [
      shape(
        'clay',
        'M-108-180C-122-110-84-60-62-36L-74-6Q0 12 74-6L62-36C84-60 122-110 108-180Q0-130-108-180Z',
        {
          shade: 14,
          inside: [
            mark('M-106-150L-80-72L-56-130L-28-60L0-124L28-60L56-130L80-72L106-150', 4, 'cream'),
            motif('gold', 'M-100-78Q0-44 100-78L100-62Q0-28-100-62Z'),
          ],
        },
      ),
      cover('drum-skin', lip),
      shape('drum-skin', 'M-110-186C-100-132 100-132 110-186L111-164C98-108-98-108-111-164Z'),
    ],
  };
}
