import type { ClassLink } from '../../rules/home/codes/class-link.ts';
import { classLinkPayload } from '../../rules/home/codes/class-practice.ts';
import type { HomePayload } from '../../rules/home/home-payload.ts';

/** What the link of a Fundamental 1 class in week 3 stands for. */
export function aPayload(fields: Partial<ClassLink> = {}): HomePayload {
  return classLinkPayload({
    level: 'B1',
    theme_pack: 'SEASON_A',
    lesson: 'L03',
    week: 3,
    issued_on: '2026-01-19',
    cap: 15,
    ...fields,
  });
}
