/*
 * Draws one child as a table row: name and pills, class, entry, home, skill check and next action.
 * The values come ready-made from RosterList, and the row compares them to decide whether to draw
 * again. Findings from slower records arrive as null at first, so their cells stay blank and fill
 * in later, while the name, the class and the menu are usable from the start. Clicks go back
 * through signals and methods of the shared OpenRoster.
 */
import { Component } from 'preact';
import { shortDay } from '../../base/dates.ts';
import type { SkillCheckChip } from '../../rules/club/children/skill-check-chip.ts';
import type { teamInfoOfStudent } from '../../rules/club/classes/team-members.ts';
import { MOVE_UP_MARK_TITLES, type MoveUpMark } from '../../rules/club/move-up/move-up-marks.ts';
import { namesakeMark } from '../../rules/model/child-names.ts';
import { entryCohortOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { teamLabel } from '../../rules/model/team.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { IconButton } from '../../ui/buttons/IconButton.tsx';
import { Icon } from '../../ui/Icon.tsx';
import { StatusPill, type Tone } from '../../ui/status/StatusPill.tsx';
import { StudentTeam } from '../../ui/teams/StudentTeam.tsx';
import { EnrollmentPill } from '../child/EnrollmentPill.tsx';
import { NextActionChip } from './NextActionChip.tsx';
import { NudgeChip } from './NudgeChip.tsx';
import type { OpenRoster } from './open-roster.ts';
import styles from './RosterRow.module.css';
import type { PresenceFindings, ReadingFindings } from './row-findings.ts';

interface Props {
  child: Student;
  /** With its mark, where another child has the name too. */
  name: string;
  info: ReturnType<typeof teamInfoOfStudent>;
  isNew: boolean;
  mark: MoveUpMark | undefined;
  /** Null while the records behind it are being read. */
  reading: ReadingFindings | null;
  /**
   * Null until its records are read, apart from `reading`: either can arrive first.
   */
  presence: PresenceFindings | null;
  roster: OpenRoster;
}

/** Hundreds of rows stay untouched while somebody types or one child changes. */
export class RosterRow extends Component<Props> {
  /**
   * Compares by identity, so the parent has to pass the same object while nothing has changed; a
   * callback or object made anew on each render would redraw every row. Whatever a row shows must
   * come in as a prop, since a change elsewhere doesn't get past this check.
   */
  override shouldComponentUpdate(next: Props): boolean {
    const names = Object.keys(next) as (keyof Props)[];
    return names.some(name => next[name] !== this.props[name]);
  }

  /**
   * Two different marks are at work: `mark` from the props is the move-up hint beside the class,
   * while the one given to ChildCell tells apart children of the same name. That one uses peek, so
   * the row doesn't subscribe to the whole list of children.
   */
  override render({ child, name, info, isNew, mark, reading, presence, roster }: Props) {
    return (
      <tr data-testid="roster-row" data-student={child.student_id}>
        <th scope="row">
          <ChildCell
            child={child}
            // It changes only together with the name.
            mark={namesakeMark(child, roster.children.peek())}
            isNew={isNew}
            isAmbassador={presence?.isAmbassador}
          />
          {reading && reading.nudges.length > 0 && (
            <div class={styles.nudges}>
              {reading.nudges.map(nudge => (
                <NudgeChip
                  key={nudge.kind}
                  child={child}
                  name={name}
                  nudge={nudge}
                  roster={roster}
                />
              ))}
            </div>
          )}
        </th>
        <td data-testid="roster-tier" title={info.team ? teamLabel(info.team).title : undefined}>
          <span class={styles.class}>
            <StudentTeam {...info} empty="No class" />
            {mark && <MarkLink mark={mark} />}
          </span>
        </td>
        <td data-testid="roster-entry">{entryCohortOf(child)}</td>
        <td data-testid="roster-home" title={presence?.home.title}>
          {presence?.home.text}
        </td>
        <td>
          {reading && (
            <>
              <CheckChip chip={reading.chip} />
              {reading.checked_on && <small class="muted"> {shortDay(reading.checked_on)}</small>}
              <small class={styles.last} data-testid="roster-last">
                {reading.placement}
              </small>
            </>
          )}
        </td>
        <td>
          <div class={styles.actions}>
            {reading && <NextActionChip child={child} action={reading.action} roster={roster} />}
            <IconButton
              icon="more"
              class={styles.menu}
              label={`More for ${name}`}
              aria-haspopup="menu"
              data-testid="roster-menu"
              onClick={event => {
                // The button goes along with the child, so that the menu knows where it was opened
                // from.
                roster.menuFor.value = { child, button: event.currentTarget };
              }}
            />
          </div>
        </td>
      </tr>
    );
  }
}

/**
 * `mark` here is the namesake mark, null when no other child shares the name. isAmbassador is
 * undefined while presence is being read, and then no pill shows.
 */
interface ChildCellProps extends Pick<Props, 'child' | 'isNew'> {
  mark: string | null;
  isAmbassador: boolean | undefined;
}

function ChildCell({ child, mark, isNew, isAmbassador }: ChildCellProps) {
  const { learner_code } = child;
  // Three cases, for the code ZLM-002: no mark shows the bare code; a mark equal to the code shows
  // it once but flags it as needed; another mark, the age, comes first, followed by “, ZLM-002”.
  // Without the comparison the second case would show the code twice.
  const isToldByAge = mark !== null && mark !== learner_code;
  return (
    <span class={styles.child}>
      <Link
        class={styles.name}
        href={href('/student/record', { id: child.student_id })}
        data-testid="roster-name"
      >
        {child.display_name}
      </Link>
      <span class={styles.code} data-needed={mark !== null}>
        {isToldByAge ? (
          <>
            {mark}
            <span class={styles.besideAge}>, {learner_code}</span>
          </>
        ) : (
          learner_code
        )}
      </span>
      {child.is_table_captain && <StatusPill data-testid="roster-buddy">Reading buddy</StatusPill>}
      {isNew && (
        <StatusPill tone="info" title="Added in the last 4 weeks" data-testid="roster-new">
          New
        </StatusPill>
      )}
      {isAmbassador && (
        <StatusPill tone="good" title="Here 48 weeks or more" data-testid="roster-ambassador">
          Reading Ambassador
        </StatusPill>
      )}
      <EnrollmentPill child={child} data-testid="roster-state" />
    </span>
  );
}

/**
 * A hint from the latest placement. ELIGIBLE asks “Move up?”, and other marks read “Watch”.
 */
function MarkLink({ mark }: { mark: MoveUpMark }) {
  const title = MOVE_UP_MARK_TITLES[mark];
  const isEligible = mark === 'ELIGIBLE';
  const words = (
    <>
      <Icon name={isEligible ? 'up' : 'info'} />
      {isEligible ? 'Move up?' : 'Watch'}
    </>
  );
  // The link leads to the page for editing classes, so an adult without that right gets the same
  // words as plain text.
  if (!session.can('teams.edit')) {
    return (
      <span class={styles.mark} title={title} data-testid="roster-hint">
        {words}
      </span>
    );
  }
  // The visible words are short and the title may not be read out, so the label spells out both
  // the hint and where the link goes.
  return (
    <Link
      class={styles.mark}
      href={href('/groups')}
      title={title}
      aria-label={`Placement hint: ${title}. Open Edit classes`}
      data-testid="roster-hint"
    >
      {words}
    </Link>
  );
}

/**
 * Translates the tones of the rules into those of StatusPill. “none” has an entry because the
 * Record type asks for one, but CheckChip returns before looking it up.
 */
const CHIP_TONES: Record<SkillCheckChip['tone'], Tone | undefined> = {
  ok: 'good',
  alert: 'alert',
  gap: 'careful',
  none: undefined,
};

function CheckChip({ chip }: { chip: SkillCheckChip }) {
  // Without a finding there is nothing to colour, so the text stands without a pill. The test id
  // is the same in both forms.
  if (chip.tone === 'none') return <span data-testid="roster-flag">{chip.text}</span>;
  return (
    <StatusPill tone={CHIP_TONES[chip.tone]} data-testid="roster-flag">
      {chip.text}
    </StatusPill>
  );
}
