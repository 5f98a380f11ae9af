/*
 * Shows where a child stands with the forms: what is due, the forms of each time point with links
 * to open and print them, and a card to start the next one. VrnhStudent reads the records for the
 * id in the query and hands them to ChildForms once they are there. ChildForms works out from them
 * which form counts and which is due, and passes this on to the time points and to StartForm.
 */
import { Fragment } from 'preact';
import { localDate } from '../../../base/dates.ts';
import { loadVrnhStudent, type VrnhStudentRecords } from '../../../data/records/vrnh-forms.ts';
import {
  VRNH_FORM_TYPES,
  type VrnhFormRecord,
  type VrnhFormType,
} from '../../../rules/model/vrnh-form-record.ts';
import {
  defaultVrnhFormType,
  latestVrnhForms,
  VRNH_FORM_TYPE_SHORT,
  vrnhDateText,
  vrnhFormDueFor,
  vrnhFormDueText,
  vrnhFormsOf,
} from '../../../rules/records/vrnh/time-points.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { ChildNotFound } from '../../ChildNotFound.tsx';
import { StartForm } from './StartForm.tsx';

/** One child's forms for the partner's reading clinic, by time point. */
export function VrnhStudent() {
  const id = router.query.get('student') ?? '';
  // Read again when the id changes. The same id is the key of ChildForms, so the choices made in
  // StartForm for one child do not carry over to the next.
  const records = useRecords(() => loadVrnhStudent(id), [id]);
  // Only null means that there is no such child. A read that failed is left to Loaded, which
  // offers to try again.
  if (records.value === null) return <ChildNotFound />;
  return (
    <div class="page page-cards">
      <Loaded records={records} what="this device">
        {loaded => loaded && <ChildForms key={id} {...loaded} />}
      </Loaded>
    </div>
  );
}

function ChildForms({ student, forms, assessments, sessions }: VrnhStudentRecords) {
  const id = student.student_id;
  // One form or null for each time point. StartForm disables the time points that have one, while
  // the tiles below get the full list and so show second forms too.
  const chosen = latestVrnhForms(forms);
  // Used twice: for the alert, and for the time point that StartForm selects at first. StartForm
  // takes that only as a starting value, so a later change does not move a choice already made.
  const due = vrnhFormDueFor(student, forms, localDate(), sessions);
  return (
    <>
      <BackLink href={href('/student', { id })}>{student.display_name}</BackLink>
      <PageHeader
        title="VRNH assessment forms"
        lede={`${student.display_name} · ${student.learner_code}`}
      />
      {forms.length === 0 && <p>Only for clubs that work with the VRNH reading clinic.</p>}
      {due && (
        <Alert tone="careful" role="status" data-testid="vrnh-due">
          {vrnhFormDueText(due)}
        </Alert>
      )}
      <div class="tiles">
        {VRNH_FORM_TYPES.map(type => (
          <TimePoint key={type} type={type} forms={vrnhFormsOf(type, forms)} />
        ))}
      </div>
      {forms.length > 0 && (
        <p>
          <Link class="tap-link" href={href('/vrnh/compare', { student: id })}>
            Compare time points side by side
          </Link>
        </p>
      )}
      {session.can('roster.edit') && (
        <StartForm
          student={student}
          assessments={assessments}
          started={chosen}
          firstType={defaultVrnhFormType(due, forms)}
        />
      )}
    </>
  );
}

/** The form that counts comes first: a merge may bring a second one. */
function TimePoint({ type, forms }: { type: VrnhFormType; forms: readonly VrnhFormRecord[] }) {
  // Relies on vrnhFormsOf for the order, as the position alone decides here. The note about which
  // one counts stands once, before the second form, however many follow. Only a draft in first
  // place gets the primary button: a second draft can be opened but is not put forward.
  return (
    <Card title={VRNH_FORM_TYPE_SHORT[type]} data-testid={`timepoint-${type}`}>
      {forms.length === 0 && <p class="muted">Not started.</p>}
      {forms.map((form, i) => (
        <Fragment key={form.vrnh_form_id}>
          {i === 1 && <p class="muted">The one above counts.</p>}
          <p>
            <b>{form.status === 'FINAL' ? 'Final' : 'Draft'}</b> · {vrnhDateText(form)} ·{' '}
            {form.assessor_name}
          </p>
          <div class="row">
            <LinkButton
              variant={i === 0 && form.status === 'DRAFT' ? 'primary' : 'plain'}
              href={href('/vrnh/form', { id: form.vrnh_form_id })}
            >
              Open
            </LinkButton>
            <LinkButton icon="print" href={href('/vrnh/print', { id: form.vrnh_form_id })}>
              Print
            </LinkButton>
          </div>
        </Fragment>
      ))}
    </Card>
  );
}
