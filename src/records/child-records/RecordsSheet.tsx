/*
 * Lays out one child's records as a single sheet that can be printed and handed over. The whole
 * ChildRecordsFile is spread into the section components, and each picks out the one list it shows
 * by its field name. Wording comes from record-texts.ts and the rules modules, so the code here
 * decides mainly order, headings and what an empty list looks like. Assessments and partner forms
 * share Block, while attendance and quiz answers go into a SheetTable.
 */
import type { ComponentChildren } from 'preact';
import { formatDate, localDate } from '../../base/dates.ts';
import { replacedBigAssessmentIds } from '../../rules/assessment/big/wave-results.ts';
import { effectiveRating, RATING_LABELS } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { skillLabel } from '../../rules/assessment/sounds/week-skills.ts';
import { assessmentSummary } from '../../rules/club/children/assessment-summary.ts';
import { CONFIG_DEFAULTS } from '../../rules/model/club-constants.ts';
import { publicNameOf } from '../../rules/model/public-name.ts';
import type { ChildRecordsFile } from '../../rules/records/child-records-file.ts';
import { session } from '../../shell/session/session.ts';
import { TermList, type TermListProps } from '../../ui/layout/TermList.tsx';
import { Sheet, SheetNote, SheetSection } from '../sheet/Sheet.tsx';
import { SheetTable } from '../sheet/SheetTable.tsx';
import styles from './RecordsSheet.module.css';
import {
  aboutTerms,
  assessmentHeading,
  assessmentNotes,
  attendanceLine,
  cameText,
  decisionLine,
  formHeading,
  formTerms,
} from './record-texts.ts';

/** Skill checks, plans, class notes, home practice and borrowed books are not shown: they travel in the file. */
export function RecordsSheet({ records }: { records: ChildRecordsFile }) {
  // Decisions are the one list whose section disappears when it is empty; the other four keep
  // their heading and say in a sentence that there is nothing. The paragraphs take their index as
  // key, which does no harm here because they hold no state of their own.
  const { student, promotion_decisions: decisions } = records;
  return (
    <Sheet data-testid="child-records">
      <header>
        <h1>Records for {publicNameOf(student)}</h1>
        <SheetNote>
          Zembri Lumbrel · VRNH · printed {formatDate(localDate())} · code {student.learner_code}
        </SheetNote>
        <SheetNote>VRNH is the Varnholt reading clinic, the programme’s partner.</SheetNote>
      </header>
      <SheetSection title="About">
        <TermList class={styles.terms} terms={aboutTerms(student)} />
      </SheetSection>
      <Assessments {...records} />
      <Attendance {...records} />
      {decisions.length > 0 && (
        <SheetSection title="Moving up">
          {decisions.map((decision, index) => (
            <p key={index}>{decisionLine(decision)}</p>
          ))}
        </SheetSection>
      )}
      <PartnerForms {...records} />
      <QuizAnswers {...records} />
    </Sheet>
  );
}

/**
 * Every assessment gets a block, replaced ones included, so the count in the title is the length
 * of the whole list and not the number that still count. The notes come after the blocks because
 * they explain marks gathered from all of them together.
 */
function Assessments({ assessments }: ChildRecordsFile) {
  // Which results replace which depends on the club's settings. With no cohort in the session the
  // defaults stand in, so the sheet can still be drawn.
  const config = session.cohort?.config ?? CONFIG_DEFAULTS;
  // Worked out once from the full list, since whether a result is replaced can't be told from its
  // own record. The loop below then only looks up each assessment_id.
  const replaced = replacedBigAssessmentIds(config, assessments);
  return (
    <SheetSection title={`Assessments (${assessments.length})`} isEmpty={assessments.length === 0}>
      {assessments.length === 0 && <p>No assessments.</p>}
      {assessments.map(record => (
        <Block
          key={record.assessment_id}
          data-testid="records-assessment"
          terms={assessmentSummary(record).map(({ label, value }) => [label, value])}
        >
          {assessmentHeading(record)}
          {replaced.has(record.assessment_id) && (
            <>
              {' · '}
              <em data-testid="records-replaced">replaced (a later one counts)</em>
            </>
          )}
        </Block>
      ))}
      {assessmentNotes(assessments).map(note => (
        <SheetNote key={note}>{note}</SheetNote>
      ))}
    </SheetSection>
  );
}

/**
 * The sentence with the totals and the table are both built from the same entries, so they can't
 * disagree. Rows keep the order in which the file holds them; no sorting is done here.
 */
function Attendance({ attendance }: ChildRecordsFile) {
  return (
    <SheetSection title="Attendance" isEmpty={attendance.length === 0}>
      {attendance.length === 0 ? (
        <p>No attendance marked.</p>
      ) : (
        <>
          <p class={styles.lead}>{attendanceLine(attendance)}</p>
          <SheetTable
            label="Attendance"
            columns={[
              { label: 'Date', cell: entry => formatDate(entry.session_date) },
              { label: 'Week', cell: entry => entry.week_number },
              { label: 'Came?', cell: cameText },
            ]}
            rows={attendance}
          />
        </>
      )}
    </SheetSection>
  );
}

/**
 * Forms are titled by formHeading and filled by formTerms, which drops unanswered items. A form
 * with no answers and no notes therefore shows as a heading alone. The questions flag is set
 * because the labels are the form's own items.
 */
function PartnerForms({ vrnh_forms }: ChildRecordsFile) {
  return (
    <SheetSection
      title={`VRNH assessment forms (${vrnh_forms.length})`}
      isEmpty={vrnh_forms.length === 0}
    >
      {vrnh_forms.length === 0 && <p>No VRNH forms.</p>}
      {vrnh_forms.map(form => (
        <Block key={form.vrnh_form_id} terms={formTerms(form)} questions>
          {formHeading(form)}
        </Block>
      ))}
    </SheetSection>
  );
}

/**
 * The result shown is the one effectiveRating settles on for the attempt, turned into words by
 * RATING_LABELS, and not a raw field of the answer.
 */
function QuizAnswers({ quiz_attempts }: ChildRecordsFile) {
  return (
    <SheetSection
      title={`Quiz answers (${quiz_attempts.length})`}
      isEmpty={quiz_attempts.length === 0}
    >
      {quiz_attempts.length === 0 ? (
        <p>No quiz answers.</p>
      ) : (
        <SheetTable
          label="Quiz answers"
          data-testid="child-quiz-answers"
          columns={[
            { label: 'Date', cell: answer => formatDate(answer.answered_on) },
            { label: 'Skill', cell: answer => skillLabel(answer.skill_id) },
            { label: 'Result', cell: answer => RATING_LABELS[effectiveRating(answer)] },
          ]}
          rows={quiz_attempts}
        />
      )}
    </SheetSection>
  );
}

interface BlockProps {
  /**
   * Borrowed from TermList, so the pairs can be handed on unchanged and a change of shape there
   * shows up here as a type error.
   */
  terms: TermListProps['terms'];
  /** The labels are whole sentences and need more room. */
  questions?: boolean;
  'data-testid'?: string;
  /** The heading. */
  children: ComponentChildren;
}

/** One assessment or form; it stays on one sheet of paper. */
function Block({ terms, questions, children, ...rest }: BlockProps) {
  // What is left in rest goes on first, so the block's own class wins if both are given. An empty
  // term list is left out altogether.
  return (
    <div {...rest} class={styles.block} data-questions={questions}>
      <h3>{children}</h3>
      {terms.length > 0 && <TermList class={styles.terms} terms={terms} />}
    </div>
  );
}
