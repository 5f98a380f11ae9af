import { type Team, teamLabel } from '../../rules/model/team.ts';
import { classNames } from '../class-names.ts';
import styles from './TeamBadge.module.css';
import { TeamLogo } from './TeamLogo.tsx';

interface TeamBadgeProps {
  team: Pick<Team, 'name' | 'level' | 'logo'> | null;
  withLevel?: boolean;
  /** For the big screen: the tooltip names the level. */
  noTooltip?: boolean;
  logoSize?: string;
}

/** A class's logo and name, for adults only: it can show the level. */
export function TeamBadge({
  team,
  withLevel = false,
  noTooltip,
  logoSize = '1.5em',
}: TeamBadgeProps) {
  if (!team) {
    return (
      <span class="muted" data-testid="team-badge">
        Not in a class yet
      </span>
    );
  }
  const { name, level, title } = teamLabel(team);
  return (
    <span
      class={styles.badge}
      title={noTooltip ? undefined : title}
      data-level={team.level}
      data-testid="team-badge"
    >
      <TeamLogo logo={team.logo} size={logoSize} />
      <b class={styles.name} data-testid="team-name">
        {name}
      </b>
      {withLevel && <span class={classNames('muted', styles.level)}>· {level}</span>}
    </span>
  );
}
