import { fullLevelName, shortLevelName } from '../../rules/model/levels.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { MentorMark } from './MentorMark.tsx';
import styles from './StudentTeam.module.css';
import { TeamBadge } from './TeamBadge.tsx';

interface StudentTeamProps {
  team: Team | null;
  level?: Track | null;
  mentor?: boolean;
  withLevel?: boolean;
  /** Said of a child with neither class nor level; null says nothing. */
  empty?: string | null;
  logoSize?: string;
}

/** The class of a child, else its level, with the mark of a mentor: for adults only. */
export function StudentTeam(props: StudentTeamProps) {
  const { team, level = null, mentor = false, withLevel = false, logoSize } = props;
  const { empty = 'Not in a class yet' } = props;
  if (!team && !level) {
    return empty === null ? null : (
      <span class="muted" data-testid="team-none">
        {empty}
      </span>
    );
  }
  return (
    <span class={styles.student}>
      {team ? (
        <TeamBadge team={team} withLevel={withLevel} logoSize={logoSize} />
      ) : (
        level && (
          <span
            class={styles.level}
            title={`${fullLevelName(level)} · not in a class yet`}
            data-testid="team-level-only"
          >
            {shortLevelName(level)}
          </span>
        )
      )}
      {mentor && <MentorMark />}
    </span>
  );
}
