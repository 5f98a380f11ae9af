/*
 * Lays a VRNH form out as a printable article: the heading, then each section of `VRNH_SECTIONS`
 * in the order of the layout, then the changes made after finishing. The questions come from the
 * layout and the answers from the record, joined by item number. `Section` hands each item to
 * `SheetItem` and prints observations on the ruled lines used for long answers.
 */
import { asSentence } from '../../../base/as-sentence.ts';
import type { VrnhFormRecord } from '../../../rules/model/vrnh-form-record.ts';
import { revisionDay } from '../../../rules/records/vrnh/finishing.ts';
import {
  VRNH_FORM_HEADER,
  VRNH_FORM_TITLE,
  VRNH_SECTIONS,
  type VrnhSection,
} from '../../../rules/records/vrnh/form-layout.ts';
import styles from './FormSheet.module.css';
import { RuledLines, SheetItem } from './SheetItem.tsx';

/** The partner's paper leaves no room for an observation in this section. */
const SECTION_WITHOUT_ROOM = 6;

interface FormSheetProps {
  form: VrnhFormRecord;
  /** The child's learner code: two sheets may bear one name. */
  code?: string;
}

/**
 * Any status but `FINAL` prints the draft mark. The form is printed as given: `VrnhPrint` passes
 * it through `withVrnhHeaderAnswers` first.
 */
export function FormSheet({ form, code }: FormSheetProps) {
  return (
    <article
      class={`print-flow vrnh-form ${styles.sheet}`}
      aria-label="VRNH child reading assessment form"
      data-testid="vrnh-print"
    >
      <header class={styles.head}>
        {form.status !== 'FINAL' && (
          <p class={styles.draft} data-testid="vrnh-print-draft">
            DRAFT
          </p>
        )}
        <p>{VRNH_FORM_HEADER}</p>
        <p>{VRNH_FORM_TITLE}</p>
        {code && <p class={styles.code}>{code}</p>}
      </header>
      {VRNH_SECTIONS.map(section => (
        <Section key={section.no} section={section} form={form} />
      ))}
      {form.revisions?.length ? (
        <footer class={styles.revisions}>
          <b>Changed after finishing:</b>
          {form.revisions.map(({ revised_at, revised_by, reason }) => {
            // The leading space parts one change from the next, as they run on in a single footer.
            return ` ${revisionDay(revised_at)}, ${revised_by}: ${asSentence(reason)}`;
          })}
        </footer>
      ) : null}
    </article>
  );
}

/**
 * A section with a prompt gets ruled lines even when nothing was observed, for writing by hand.
 * Section 6 is the exception: it gets them only when the record holds an observation, so that none
 * typed there is lost on paper. An intro stands in brackets unless suggested words follow it.
 */
function Section({ section, form }: { section: VrnhSection; form: VrnhFormRecord }) {
  const { no, title, intro, suggestedWords, items, observationPrompt } = section;
  const observation = form.observations[no];
  return (
    <section data-section={no}>
      <div class={styles.opening}>
        <h2>{title}</h2>
        {intro && <p>{suggestedWords ? intro : `(${intro})`}</p>}
        {suggestedWords && (
          <>
            <b>Suggested words:</b>
            <dl class={styles.words}>
              {suggestedWords.map(({ level, words }) => (
                <div key={level}>
                  <dt>{level}:</dt>
                  <dd>{words}</dd>
                </div>
              ))}
            </dl>
          </>
        )}
      </div>
      {items.map(item => (
        <SheetItem key={item.no} item={item} answer={form.answers[item.no] ?? ''} />
      ))}
      {observationPrompt && (observation || no !== SECTION_WITHOUT_ROOM) && (
        <div class={styles.item} data-observation={no}>
          <b>Assessor's observation</b>
          <RuledLines text={observation ?? ''} />
          <p class={styles.prompt}>(Prompt: {observationPrompt})</p>
        </div>
      )}
    </section>
  );
}
