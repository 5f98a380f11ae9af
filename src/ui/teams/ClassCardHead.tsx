import type { ComponentChildren } from 'preact';
import { fullLevelName, shortLevelName } from '../../rules/model/levels.ts';
import type { Team } from '../../rules/model/team.ts';
import { classNames } from '../class-names.ts';
import styles from './ClassCard.module.css';
import { TeamBadge } from './TeamBadge.tsx';
import type { TrackOrMentor } from './track-colors.ts';

export interface CountDot {
  n: number;
  tone?: 'alert' | 'warn';
  title?: string;
  testid?: string;
}

export interface ClassCardHeadProps {
  level: TrackOrMentor | null;
  team?: Team | null;
  /** The title where there is no class. */
  label?: string;
  labelTitle?: string;
  /** Stands before the label, in place of the dot. */
  mark?: ComponentChildren;
  /** Stands in place of the level, for example an adult's role. */
  role?: string;
  noLevel?: boolean;
  count?: ComponentChildren;
  badge?: CountDot | null;
  nameTestid?: string;
  levelTestid?: string;
  countTestid?: string;
}

/** The line at the top of a class card: who it is, then its details. */
export function ClassCardHead(props: ClassCardHeadProps) {
  const { level, team, label, labelTitle, mark, role, noLevel, count, badge } = props;
  return (
    <>
      <span
        class={styles.title}
        title={team ? undefined : labelTitle}
        data-testid={props.nameTestid}
      >
        {team ? (
          <TeamBadge team={team} noTooltip={noLevel} />
        ) : (
          <>
            {mark ?? <span class={styles.dot} />}
            <b>{label}</b>
          </>
        )}
      </span>
      {role && <span class={styles.detail}>{role}</span>}
      {!role && !noLevel && level && (
        <span class={styles.detail} title={fullLevelName(level)} data-testid={props.levelTestid}>
          {shortLevelName(level)}
        </span>
      )}
      {count && (
        <span class={styles.detail} data-testid={props.countTestid}>
          {count}
        </span>
      )}
      {badge && badge.n > 0 && (
        <span
          class={classNames(styles.count, badge.tone === 'warn' && styles.warn)}
          title={badge.title}
          data-testid={badge.testid}
        >
          {badge.n}
        </span>
      )}
    </>
  );
}
