import { localDate } from '../../base/dates.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { VrnhFormRecord, VrnhFormType } from '../../rules/model/vrnh-form-record.ts';
import { withProfileAnswers } from '../../rules/records/vrnh/profile-answers.ts';
import { takenTimePoints, vrnhFormsDue } from '../../rules/records/vrnh/time-points.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

export interface VrnhChild {
  student: Student;
  forms: VrnhFormRecord[];
}

export interface VrnhStudentRecords extends VrnhChild {
  assessments: Assessment[];
  /** The club's: after holidays a form is due by the first club day. */
  sessions: ClassSession[];
}

/** Null for a child who isn't on this device. */
export async function loadVrnhStudent(studentId: string): Promise<VrnhStudentRecords | null> {
  const store = getStore();
  const student = await store.students.get(studentId);
  if (!student) return null;
  const [forms, assessments, sessions] = await Promise.all([
    store.vrnhForms.query(ofChild(student)),
    store.assessments.query(ofChild(student)),
    // The forms open also when a session can't be read.
    store.classSessions.query({ cohort_id: student.cohort_id }).catch(() => []),
  ]);
  return { student, forms, assessments, sessions };
}

/** The same without the assessments, which take far longer to read than the forms. */
export async function loadVrnhChild(studentId: string): Promise<VrnhChild | null> {
  const student = await getStore().students.get(studentId);
  if (!student) return null;
  const forms = await getStore().vrnhForms.query(ofChild(student));
  return { student, forms: forms.map(form => withProfileAnswers(form, student)) };
}

function ofChild({ cohort_id, student_id }: Pick<Student, 'cohort_id' | 'student_id'>) {
  return { cohort_id, student_id };
}

export async function loadVrnhFormsDue(clubId: string) {
  const tables = ['students', 'vrnhForms', 'classSessions'] as const;
  const { students, vrnhForms, classSessions } = await loadClub(clubId, tables);
  return vrnhFormsDue(students, vrnhForms, localDate(), classSessions);
}

export async function loadVrnhForm(formId: string): Promise<VrnhFormRecord | null> {
  const store = getStore();
  const form = await store.vrnhForms.get(formId);
  const child = form && (await store.students.get(form.student_id));
  return child ? withProfileAnswers(form, child) : (form ?? null);
}

export interface VrnhFormInContext {
  form: VrnhFormRecord;
  /** Null when the child is no longer on this device. */
  child: Student | null;
  /** Null for a form filled by hand, and when the assessment is no longer on this device. */
  source: Assessment | null;
  /** The time points at which the child has another form. */
  taken: readonly VrnhFormType[];
}

export async function loadVrnhFormInContext(formId: string): Promise<VrnhFormInContext | null> {
  const store = getStore();
  const form = await loadVrnhForm(formId);
  if (!form) return null;
  const [child, source, taken] = await Promise.all([
    store.students.get(form.student_id),
    form.source_assessment_id ? store.assessments.get(form.source_assessment_id) : null,
    readTaken(form),
  ]);
  return { form, child: child ?? null, source: source ?? null, taken };
}

async function readTaken(form: VrnhFormRecord): Promise<VrnhFormType[]> {
  return takenTimePoints(form, await getStore().vrnhForms.query(ofChild(form)));
}

/**
 * Changes a form as it is stored now, knowing the time points of the child's other forms; null when it is
 * gone. The same form given back writes nothing.
 */
export function updateVrnhForm(
  formId: string,
  change: (stored: VrnhFormRecord, taken: readonly VrnhFormType[]) => VrnhFormRecord,
): Promise<VrnhFormRecord | null> {
  const store = getStore();
  return store.inTurn(async () => {
    const stored = await loadVrnhForm(formId);
    if (!stored) return null;
    const put = change(stored, await readTaken(stored));
    if (put === stored) return stored;
    const [written] = await store.write([{ table: 'vrnhForms', put }]);
    return written;
  });
}
