/*
 * Shows one child's page, from the id in the route to the panels for details, enrollment, forms
 * and deletion. The child is read first and drawn at once; a second read brings the history, the
 * lent books and the other records, and only the parts that need these wait for it. Edits travel
 * upwards as functions: a panel calls `save`, which sets the notice, and `change` has the function
 * applied to the stored child. `ResultForLater` stands around all the panels and can hold them
 * back.
 */
import { useSignal } from '@preact/signals';
import { BackToBoard } from '../../assessment/runs/BackToBoard.tsx';
import { ResultForLater } from '../../assessment/runs/result/ResultForLater.tsx';
import { localDate, localDateOf } from '../../base/dates.ts';
import { editStudent } from '../../data/club/edit-student.ts';
import { loadProfileRecords } from '../../data/club/profile-records.ts';
import { loadStudent } from '../../data/club/students.ts';
import { ChildNotFound } from '../../records/ChildNotFound.tsx';
import { ProfileTabs } from '../../records/ProfileTabs.tsx';
import { entryCohortOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import { isMentor } from '../../rules/model/tiers.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { MentorMark } from '../../ui/teams/MentorMark.tsx';
import { AboutChild } from './AboutChild.tsx';
import { DeleteChildPanel } from './DeleteChildPanel.tsx';
import { EnrollmentPanel } from './EnrollmentPanel.tsx';
import { EnrollmentPill } from './EnrollmentPill.tsx';
import styles from './StudentProfile.module.css';

/**
 * The `key` builds a new `Profile` when the id changes, so the notice and an open form of one
 * child cannot carry over to the next.
 */
export function StudentProfile() {
  const id = router.query.get('id') ?? '';
  return <Profile key={id} id={id} wasAdded={router.query.get('added') === '1'} />;
}

/**
 * Only a strict `null` means that there is no such child. An `undefined` value goes on to
 * `Loaded`, which deals with waiting and failure.
 */
function Profile({ id, wasAdded }: { id: string; wasAdded: boolean }) {
  const stored = useRecords(() => loadStudent(id), [id]);
  if (stored.value === null) return <ChildNotFound />;
  // Takes a function, not a finished child, so that a save touches only what was edited: if
  // another window changed the name meanwhile and only the age was typed here, both changes last.
  // A failed edit rejects before the cohort is refreshed, and the panel does not wait for that
  // refresh.
  const change = async (edit: (child: Student) => Student) => {
    await stored.change(() => editStudent(id, edit));
    // It remembers the code that the child had before.
    void session.refreshCohort();
  };
  return (
    <div class="page">
      <ProfileTabs childId={id} active="profile" />
      <Loaded records={stored} what="the child">
        {child =>
          child && (
            // A child who still looks on is seen here only after a check that was stopped or cancelled.
            <ResultForLater
              child={child}
              news={<p>Stopped. There is no result.</p>}
              show="Show the profile"
              ways={
                router.query.get('board') ? (
                  <BackToBoard board={router.query.get('board')} />
                ) : (
                  <LinkButton href={href('/students')}>All children</LinkButton>
                )
              }
              class="page"
            >
              <Panels child={child} wasAdded={wasAdded} onChange={change} />
            </ResultForLater>
          )
        }
      </Loaded>
    </div>
  );
}

/**
 * `wasAdded` comes from the query, so a reload with `added=1` greets the child again. `onChange`
 * must reject when nothing was saved, because `save` tells success from failure by that alone.
 */
interface PanelsProps {
  child: Student;
  wasAdded: boolean;
  onChange: (edit: (stored: Student) => Student) => Promise<void>;
}

/** Shown at once: the child's other records take longer to read. */
function Panels({ child, wasAdded, onChange }: PanelsProps) {
  // Depends on the id, since a new `child` object after a save would otherwise start this read
  // again.
  const others = useRecords(() => loadProfileRecords(child), [child.student_id]);
  // The text given here counts for the first render only; later `save` and the edit button set it.
  const notice = useSignal(wasAdded ? 'Child added.' : null);
  // Null until the read has delivered. The placement card treats that like an empty history and
  // may vanish once a result turns up, while the panel for deleting waits, as it has to tell what
  // would be lost.
  const records = others.value ?? null;
  const today = localDate();
  // Without a current session this is false. It decides which step stands out: the placement on a
  // club day, adding the next child on other days.
  const isClubDay = sessionAnchors.current?.session_date === today;

  /** Fails with the store's reason, which the panel shows beside its button. */
  async function save(edit: (stored: Student) => Student, done: string): Promise<void> {
    try {
      await onChange(edit);
      notice.value = done;
    } catch (error) {
      // An earlier "Changes saved." must not stand above the failure.
      notice.value = null;
      // Swallowed here, the failure would look like a finished save to the panel that called.
      throw error;
    }
  }

  // A child created this morning and opened again in the afternoon without `added` gets the link
  // for another child, but neither "Child added." nor the placement card. If the second read
  // fails, `Loaded` is there for the failure alone and draws nothing of its own.
  return (
    <>
      <ChildHeading child={child} />
      <Notice text={notice.value} />
      {/* Also after a placement that was cancelled. On other days the whole list is typed in at one go. */}
      {(wasAdded || localDateOf(child.created_at) === today) && (
        <div>
          <LinkButton
            icon="plus"
            variant={isClubDay ? 'plain' : 'primary'}
            href={href('/students/new')}
          >
            Add another child
          </LinkButton>
        </div>
      )}
      {wasAdded && !records?.history.length && (
        <FirstPlacement child={child} isClubDay={isClubDay} />
      )}
      {others.failure && (
        <Loaded records={others} what="the records">
          {() => null}
        </Loaded>
      )}
      <div class={styles.panels}>
        <AboutChild
          child={child}
          records={records}
          onEdit={() => {
            // The old "Changes saved." would seem to speak of what is being typed now.
            notice.value = null;
          }}
          onSave={save}
        />
        <div class="page">
          {session.can('roster.edit') && <EnrollmentPanel child={child} onSave={save} />}
          <PartnerForms child={child} />
          {session.can('student.delete') && records && (
            <DeleteChildPanel
              child={child}
              others={records.others}
              assessmentCount={records.history.length}
              lentBooks={records.lentBooks}
            />
          )}
        </div>
      </div>
    </>
  );
}

/**
 * An active child has no `profile-state` element at all, so tests and styles cannot count on
 * finding it.
 */
function ChildHeading({ child }: { child: Student }) {
  return (
    <PageHeader
      title={child.display_name}
      lede={
        <span class="row">
          {child.learner_code}
          <EnrollmentPill child={child} data-testid="profile-state" />
          {isMentor(child) && <MentorMark label="MENTOR" />}
        </span>
      }
    />
  );
}

/** The dashboard leads to a child's forms only while one is due. */
function PartnerForms({ child }: { child: Student }) {
  // Asks for no right, unlike the panels around it, so an adult who cannot edit the child still
  // gets to the forms.
  return (
    <Card title="VRNH assessment forms">
      <LinkButton href={href('/vrnh', { student: child.student_id })}>Open the forms</LinkButton>
    </Card>
  );
}

/** A new child's way into a level, while the family is still there. */
function FirstPlacement({ child, isClubDay }: { child: Student; isClubDay: boolean }) {
  // `Panels` has already made sure that the child was just added and has no known history; what is
  // left to check is the child's state and the adult's right.
  if (!child.active || !session.can('assessment.run')) return null;
  const name = child.display_name;
  return (
    <Card
      tone={isClubDay ? 'accent' : undefined}
      title={`Place ${name} in a level`}
      data-testid="first-placement"
    >
      <p>
        Entry cohort {entryCohortOf(child)}. A short placement check now puts {name} in a level for
        today.
      </p>
      <LinkButton
        variant={isClubDay ? 'sun' : 'plain'}
        href={href('/assess', { student: child.student_id })}
      >
        Place now (about 4 minutes)
      </LinkButton>
    </Card>
  );
}
