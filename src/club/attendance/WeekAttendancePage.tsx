import { formatDate } from '../../base/dates.ts';
import { loadSessionsAndStudents } from '../../data/club/club-records.ts';
import { groupSessionsByWeek } from '../../rules/club/sessions/attendance.ts';
import { type RegisterRow, weekRegister } from '../../rules/club/sessions/week-register.ts';
import type { AttendanceStatus } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import { DAY_KIND_LABELS } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../ui/layout/DataTable.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import styles from './WeekAttendancePage.module.css';

/** The register of one club week: who came to any of its sessions. */
export function WeekAttendancePage() {
  const week = Number(router.query.get('n') ?? '');
  const title = `Week ${Number.isInteger(week) ? week : '?'} attendance`;
  return (
    <WithClub title={title} icon="students">
      {club => <ClubWeek clubId={club.cohort_id} week={week} title={title} />}
    </WithClub>
  );
}

function ClubWeek({ clubId, week, title }: { clubId: string; week: number; title: string }) {
  const records = useRecords(() => loadSessionsAndStudents(clubId), [clubId]);
  return (
    <div class="page page-text">
      <BackLink href={href('/sessions')}>All sessions</BackLink>
      <PageHeader title={title} />
      <Loaded records={records} what="the club">
        {club => <Week {...club} week={week} title={title} />}
      </Loaded>
    </div>
  );
}

function Week({ sessions, students, week, title }: RegisterProps & { week: number }) {
  const ofWeek = groupSessionsByWeek(sessions).find(group => group.week === week);
  if (!ofWeek) return <EmptyState icon="calendar" title="No sessions in this week." />;
  return <Register title={title} sessions={ofWeek.sessions} students={students} />;
}

interface RegisterProps {
  title: string;
  sessions: readonly ClassSession[];
  students: readonly Student[];
}

function Register({ title, sessions, students }: RegisterProps) {
  const { rows, counts } = weekRegister(sessions, students);
  const { present, absent, unmarked } = counts;
  const columns: Column<RegisterRow>[] = [
    { label: 'Child', cell: ({ student }) => <NameInRegister child={student} among={students} /> },
    ...sessions.map((session, index) => ({
      label: `${DAY_KIND_LABELS[session.day_kind]} ${formatDate(session.session_date)}`,
      cell: ({ bySession }: RegisterRow) => <Mark status={bySession[index]} />,
    })),
    {
      label: 'Week',
      cell: row => (
        <b>
          <Mark status={row.week} />
        </b>
      ),
    },
  ];
  return (
    <Card>
      <div>
        <p>
          <b>{present}</b> present this week · <b>{absent}</b> absent
          {unmarked > 0 && (
            <>
              {' '}
              · <b>{unmarked}</b> not marked
            </>
          )}
        </p>
        <p class="muted">A child who came to any class this week counts as present.</p>
      </div>
      <DataTable
        label={title}
        columns={columns}
        rows={rows}
        rowKey={({ student }) => student.student_id}
      />
    </Card>
  );
}

const LEFT_WORDS = { ACTIVE: '', PAUSED: ' (paused)', ALUMNI: ' (alumni)' } as const;

function NameInRegister({ child, among }: { child: Student; among: readonly Student[] }) {
  return (
    <>
      <b>
        <ChildName child={child} among={among} withCode />
      </b>
      {LEFT_WORDS[enrollmentOf(child)]}
    </>
  );
}

const MARK_WORDS = { P: 'Present', A: 'Absent' } as const;

function Mark({ status }: { status: AttendanceStatus | undefined }) {
  return (
    <span class={styles.mark} data-status={status}>
      {status ? MARK_WORDS[status] : '—'}
    </span>
  );
}
