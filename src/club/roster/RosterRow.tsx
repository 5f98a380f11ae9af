import { Component } from 'preact';
import { enrollmentOf, entryCohortOf } from '../../base/enrollment.ts';
import { href } from '../../shell/router.ts';
import { Icon } from '../../ui/Icon.tsx';
import { IconButton } from '../../ui/IconButton.tsx';
import { StatusPill, type Tone } from '../../ui/StatusPill.tsx';
import { StudentTeam } from '../../ui/teams/StudentTeam.tsx';
import { MOVE_UP_MARK_TITLES, type MoveUpMark } from '../rules/move-up-marks.ts';
import type { SkillCheckChip } from '../rules/skill-check-chip.ts';
import { teamLabel } from '../rules/team.ts';
import { NextActionChip } from './NextActionChip.tsx';
import { NudgeChip } from './NudgeChip.tsx';
import type { OpenRoster, RosterRow as Row } from './open-roster.ts';
import styles from './RosterRow.module.css';

interface Props {
  row: Row;
  roster: OpenRoster;
}

/** Hundreds of rows stay untouched while somebody types or one child changes. */
export class RosterRow extends Component<Props> {
  override shouldComponentUpdate(next: Props): boolean {
    return next.row !== this.props.row;
  }

  override render({ row, roster }: Props) {
    const { child, info, findings, mark } = row;
    return (
      <tr data-testid="roster-row" data-student={child.student_id}>
        <th scope="row">
          <ChildCell row={row} />
          {findings && findings.nudges.length > 0 && (
            <div class={styles.nudges}>
              {findings.nudges.map(nudge => (
                <NudgeChip key={nudge.kind} child={child} nudge={nudge} roster={roster} />
              ))}
            </div>
          )}
        </th>
        <td data-testid="roster-tier" title={info.team ? teamLabel(info.team).title : undefined}>
          <StudentTeam {...info} empty="No class" />
          {mark && <MarkLink mark={mark} />}
        </td>
        <td data-testid="roster-entry">{entryCohortOf(child)}</td>
        <td data-testid="roster-home" title={findings?.home.title}>
          {findings?.home.text}
        </td>
        <td>
          {findings && (
            <>
              <CheckChip chip={findings.chip} />
              <small class={styles.last} data-testid="roster-last">
                {findings.placement}
              </small>
            </>
          )}
        </td>
        <td>
          <div class={styles.actions}>
            {findings && (
              <NextActionChip child={child} action={findings.action} roster={roster} />
            )}
            <IconButton
              icon="more"
              label={`More for ${child.display_name}`}
              aria-haspopup="menu"
              data-testid="roster-menu"
              onClick={event => {
                roster.menuFor.value = { row, button: event.currentTarget };
              }}
            />
          </div>
        </td>
      </tr>
    );
  }
}

function ChildCell({ row: { child, isNew, findings } }: { row: Row }) {
  return (
    <span class={styles.child}>
      <a
        class={styles.name}
        href={href('/student/record', { id: child.student_id })}
        data-testid="roster-name"
      >
        {child.display_name}
      </a>
      <span class={styles.code}>{child.learner_code}</span>
      {child.is_table_captain && (
        <StatusPill data-testid="roster-buddy">Reading buddy</StatusPill>
      )}
      {isNew && (
        <StatusPill tone="info" title="Added in the last 4 weeks" data-testid="roster-new">
          New
        </StatusPill>
      )}
      {findings?.isAmbassador && (
        <StatusPill tone="good" title="Here 48 weeks or more" data-testid="roster-ambassador">
          Reading Ambassador
        </StatusPill>
      )}
      {!child.active && (
        <StatusPill tone="careful" data-testid="roster-state">
          {enrollmentOf(child) === 'ALUMNI' ? 'Alumni' : 'Paused'}
        </StatusPill>
      )}
    </span>
  );
}

function MarkLink({ mark }: { mark: MoveUpMark }) {
  const title = MOVE_UP_MARK_TITLES[mark];
  const isEligible = mark === 'ELIGIBLE';
  return (
    <a
      class={styles.mark}
      href={href('/groups')}
      title={title}
      aria-label={`Placement hint: ${title}. Open Edit classes`}
      data-testid="roster-hint"
    >
      <Icon name={isEligible ? 'up' : 'info'} />
      {isEligible ? 'Move up?' : 'Watch'}
    </a>
  );
}

const CHIP_TONES: Record<SkillCheckChip['tone'], Tone | undefined> = {
  ok: 'good',
  alert: 'alert',
  gap: 'careful',
  none: undefined,
};

function CheckChip({ chip }: { chip: SkillCheckChip }) {
  if (chip.tone === 'none') return <span data-testid="roster-flag">{chip.text}</span>;
  return (
    <StatusPill tone={CHIP_TONES[chip.tone]} data-testid="roster-flag">
      {chip.text}
    </StatusPill>
  );
}
