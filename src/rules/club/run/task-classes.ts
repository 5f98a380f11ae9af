import { fullLevelName, shortLevelName } from '../../model/levels.ts';
import { teamsByTrack } from '../../model/team.ts';
import { TRACKS } from '../../model/tracks.ts';
import type { OneClass } from '../classes/part-of-one-class.ts';
import { classesWithChildren } from '../classes/taught-levels.ts';
import type { PartsDay } from './part-tasks.ts';

/** Tasks speak of levels, but the children know their class by its name: `F2: Comets`. A part may be for `oneClass`. */
export function classesInTask(
  { records }: Pick<PartsDay, 'records'>,
  task: string,
  oneClass: OneClass | null = null,
): string {
  const classes = {
    ...teamsByTrack(classesWithChildren(records)),
    ...(oneClass && { [oneClass.level]: oneClass.teams }),
  };
  const said = TRACKS.filter(track =>
    new RegExp(`\\b(${shortLevelName(track)}|${fullLevelName(track)})\\b`).test(task),
  );
  return said
    .filter(track => classes[track].length > 0)
    .map(track => `${shortLevelName(track)}: ${classes[track].map(({ name }) => name).join(', ')}`)
    .join(' · ');
}
