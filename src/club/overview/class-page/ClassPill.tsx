/*
 * Draws a class as a chip in its logo colours, with its logo, name and level.
 */
import { levelNameOf } from '../../../rules/model/levels.ts';
import type { Team } from '../../../rules/model/team.ts';
import { Chip } from '../../../ui/Chip.tsx';
import { TeamLogo } from '../../../ui/teams/TeamLogo.tsx';
import { classColors } from '../class-looks.ts';
import styles from './ClassPill.module.css';

export function ClassPill({ team }: { team: Team }) {
  // Added only when it differs from the name: a class called Red at level Blue reads "Red · Blue",
  // while one named after its level shows that word once.
  const level = levelNameOf(team.level).full;
  return (
    <Chip class={styles.pill} style={classColors(team)} data-testid="class-pill">
      <TeamLogo logo={team.logo} size="1.6em" />
      <span>
        <b>{team.name}</b>
        {team.name !== level && ` · ${level}`}
      </span>
    </Chip>
  );
}
