/*
 * Draws animals as reusable props. Each function makes an outlined group, paints its shapes from
 * back to front and wraps the group with prop, so the caller does the posing. The ground is at y 0
 * and up is negative, which puts the feet close to 0.
 */
import { shade } from '../../../rules/media/palette.ts';
import { type Prop, prop } from '../../stage/props/prop.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import { circle, ellipse, groundShadow, line, outlined, path } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';

// All face left.

export function rat(parent: Element): Prop {
  const g = outlined(parent, 3);
  const fur = C['cloud-dark'];
  groundShadow(g, [0, 1, 52, 6]);
  line(g, 'M38 -14 C64 -6 62 -40 86 -36', C.icing, 4);
  line(g, 'M-18 -8 V-2 h-8 M22 -8 V-2 h-9', C.icing, 4);
  // The far ear is darker and comes before the body, which hides its lower part; the near ear
  // comes after.
  circle(g, [-34, -44, 9], shade(fur));
  path(
    g,
    'M-60 -18 Q-44 -40 -24 -38 C0 -58 44 -46 42 -18 Q40 -6 20 -6 H-24 Q-46 -8 -60 -18 Z',
    fur,
  );
  circle(g, [-22, -42, 12], fur);
  circle(g, [-22, -42, 7.5], C.icing);
  circle(g, [-60, -18, 4.5], C.pink);
  circle(g, [-41, -25, 3], C.hair);
  line(g, 'M-50 -16 l-9 10 M-47 -15 l-2 12', C.iron, 1.2);
  return prop(g);
}

export function dog(parent: Element): Prop {
  const g = outlined(parent, 3);
  const darker = shade(C.brown, 0.22);
  groundShadow(g, [0, 2, 62, 7]);
  // The far legs are darker and go in first. All the legs start above -32, the belly's lowest
  // point, so the body hides their tops.
  line(g, 'M-16 -44 V-5 h-5 M24 -44 V-5 h-5', darker, 11);
  line(g, 'M42 -62 Q64 -68 62 -94', C.brown, 9);
  line(g, 'M-31 -46 V-5 h-5 M38 -48 L41 -26 V-5 h-5', C.brown, 12);
  ellipse(g, [3, -54, 46, 22], C.brown);
  line(g, 'M-28 -60 L-42 -84', C.brown, 27);
  line(g, 'M-47 -64 L-24 -76', C.red, 6);
  circle(g, [-46, -92, 22], C.brown);
  // The muzzle reaches down to -75 and is painted over this, so only the part from -75 to -68
  // shows.
  ellipse(g, [-67, -75, 5, 7], C.pink);
  ellipse(g, [-67, -86, 18, 11], C.yam);
  ellipse(g, [-82, -90, 5.5, 4.5], C.hair);
  circle(g, [-53, -99, 3.2], C.hair);
  path(g, 'M-42 -112 C-22 -118 -16 -92 -24 -80 C-34 -78 -42 -96 -42 -112 Z', shade(C.brown, 0.5));
  return prop(g);
}

export function bug(parent: Element): Prop {
  const g = outlined(parent, 3);
  groundShadow(g, [0, 1, 40, 5]);
  // The legs start at -12, just inside the shell's lower edge at -11, so no gap opens between
  // them.
  line(g, 'M-16 -12 l-7 11 M2 -12 v11 M19 -12 l7 11', C.hair, 3);
  line(g, 'M-36 -30 q-2 -14 -12 -17 M-30 -32 q2 -14 -5 -21', C.hair, 2);
  circle(g, [-32, -22, 12], C.hair);
  circle(g, [-37, -25, 3], C.white);
  path(g, 'M-28 -11 C-30 -56 36 -56 34 -11 Z', C['royal-red']);
  // biome-ignore format: a table.
  ovals(g, [[-12, -24, 5.5], [4, -35, 5], [8, -19, 4.5], [22, -24, 4.5]], C.hair);
  return prop(g);
}
