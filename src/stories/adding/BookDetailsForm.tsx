/*
 * Asks an adult for the credits that a converted book lacks, starting from those found in the
 * file. What is typed goes into the queued book's signal, so it outlives this form. Each render
 * derives the details and the list of missing ones from that signal, and submitting either moves
 * to the first gap or passes the details to onsave.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useId, useRef } from 'preact/hooks';
import { countText } from '../../base/figure-text.ts';
import { bookTitleProblem } from '../../rules/course/story/class-title.ts';
import {
  type BookDetails,
  missingDetails,
  type RequiredDetail,
  splitNames,
} from '../../rules/stories/conversion/book-details.ts';
import type { ConvertedBook } from '../../rules/stories/conversion/book-draft.ts';
import { SOURCE_NAMES } from '../../rules/stories/finding/book-source.ts';
import { LICENCE_URLS, type Licence } from '../../rules/stories/pack/licences.ts';
import { SOURCE_PLATFORMS, storyLevelLabel } from '../../rules/stories/pack/story-pack.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './BookDetailsForm.module.css';
import type { QueuedBook } from './book-adding.ts';

/**
 * The Record type demands an entry for each required detail. The ids are shared by the fields and
 * by submit, which finds the input to focus through them.
 */
const FIELDS: Record<RequiredDetail, { id: string; label: string; error: string }> = {
  title: { id: 'bd-title', label: 'Title', error: 'Write the title.' },
  authors: { id: 'bd-authors', label: 'Author', error: 'Write who wrote the story.' },
  illustrators: {
    id: 'bd-illustrators',
    label: 'Illustrator',
    error: 'Write who drew the pictures.',
  },
  license: { id: 'bd-license', label: 'Licence', error: 'Choose the licence written in the book.' },
  sourceUrl: {
    id: 'bd-source',
    label: 'Web address of the book',
    error: 'Write the web address where the book came from (starting with https://).',
  },
};
/**
 * The empty value stands for no choice yet, so no licence is preselected on the adult's behalf.
 */
const LICENCE_OPTIONS = [
  { value: '', label: 'Choose…' } as const,
  ...(Object.keys(LICENCE_URLS) as Licence[]).map(value => ({ value, label: value })),
];
const PLATFORM_OPTIONS = SOURCE_PLATFORMS.map(value => ({ value, label: SOURCE_NAMES[value] }));
/**
 * Commas are not the only separator that works: "Ann and Bob" is also split into two names.
 */
const NAMES = 'Names, with commas between them';

interface BookDetailsFormProps extends QueuedBook {
  /** How many books wait after this one. */
  remaining: number;
  onsave: (details: BookDetails) => void;
  onskip: () => void;
}

export function BookDetailsForm({
  book,
  details: found,
  typed: draft,
  remaining,
  onsave,
  onskip,
}: BookDetailsFormProps) {
  // Holds errors back until the first attempt to save. It is local, so each book's form starts
  // without them.
  const wasTried = useSignal(false);
  const heading = useRef<HTMLHeadingElement>(null);
  const headingId = useId();
  // Runs once per book, as each book mounts its own form. The :enabled part matters: a picker that
  // was disabled while focused must not pass for somebody typing.
  useEffect(() => {
    // The form lies below the fold of a side column; only somebody who is typing is left alone.
    if (document.activeElement?.matches('input:enabled, select')) return;
    // Focusing without scrolling leaves the position to the next line, which brings the heading to
    // the top.
    heading.current?.focus({ preventScroll: true });
    heading.current?.scrollIntoView({ block: 'start' });
  }, []);

  const typed = draft.value;
  // Names are kept as typed text and split only here, so that a half-written comma or space is not
  // tidied away under the cursor.
  const details = {
    ...typed,
    authors: splitNames(typed.authors),
    illustrators: splitNames(typed.illustrators),
  };
  const missing = missingDetails(details);
  // Merges into the signal's current value, not the one from this render, so two changes before a
  // redraw are both kept.
  const change = (changes: Partial<typeof typed>) => {
    draft.value = { ...draft.value, ...changes };
  };
  // Builds the shared props of a required field. The hint compares with what the file gave and
  // stays put during typing, while the error follows the current text. With no author in the file
  // and "Ann" typed, the hint still says "Not found in the file." but there is no error. The title
  // replaces this hint with its own, and the licence adds to it.
  const field = <Name extends RequiredDetail>(name: Name) => ({
    ...FIELDS[name],
    hint: missingDetails(found).includes(name)
      ? 'Not found in the file.'
      : 'Found in the file. Check it.',
    error: wasTried.value && missing.includes(name) && FIELDS[name].error,
    value: typed[name],
    // The type parameter ties the value to its field, so a licence field cannot be handed free
    // text.
    onValue: (value: (typeof typed)[Name]) => change({ [name]: value }),
    'data-testid': FIELDS[name].id,
  });

  function submit(event: Event) {
    // Stops the browser from sending the form and loading a new page.
    event.preventDefault();
    wasTried.value = true;
    // Saving needs an empty list of missing details. Otherwise the keyboard goes to the first one
    // and nothing is passed on.
    if (missing[0]) document.getElementById(FIELDS[missing[0]].id)?.focus();
    else onsave(details);
  }

  // Has noValidate because the browser's own check of the url field would block the submit event,
  // and the messages in FIELDS would not appear.
  return (
    <form
      noValidate
      aria-labelledby={headingId}
      class={`form ${styles.details}`}
      data-testid="book-details"
      onSubmit={submit}
    >
      <h3 ref={heading} id={headingId} tabIndex={-1}>
        Who made this book?
      </h3>
      <AboutTheFile book={book} remaining={remaining} />
      <TextField {...field('title')} hint={bookTitleProblem(typed.title) ?? undefined} />
      <TextField {...field('authors')} placeholder={NAMES} />
      <TextField {...field('illustrators')} placeholder={NAMES} />
      <SelectField<Licence | ''>
        {...field('license')}
        hint={`${field('license').hint} No-derivatives (ND) books cannot be added.`}
        options={LICENCE_OPTIONS}
      />
      <SelectField
        id="bd-platform"
        label="Where it is from"
        value={typed.platform}
        options={PLATFORM_OPTIONS}
        onValue={platform => change({ platform })}
        data-testid="bd-platform"
      />
      <TextField {...field('sourceUrl')} type="url" igbo={false} placeholder="https://" />
      <FormActions>
        <Button data-testid="book-details-skip" onClick={onskip}>
          Skip this book
        </Button>
        <Button type="submit" variant="primary" data-testid="book-details-save">
          Add the book
        </Button>
      </FormActions>
    </form>
  );
}

/**
 * Says which file is meant and shows its cover and page count, so that the adult can recognise the
 * book and look up its credits. With remaining at 0 the sentence about further books is left out.
 */
function AboutTheFile({
  book: { draft, images },
  remaining,
}: {
  book: ConvertedBook;
  remaining: number;
}) {
  // draft.cover is a key into images. Without an entry there, no picture is drawn.
  const cover = images.get(draft.cover);
  return (
    <>
      <p class="small">
        <b>{draft.file}</b>: some details were not in the file. Creative Commons books must name the
        author, the illustrator, the licence and where the book came from. Look on the book's last
        pages or on the website you got it from.
        {remaining > 0 &&
          ` ${countText(remaining, 'more book needs', 'more books need')} details after this one.`}
      </p>
      <p class="small">
        A story of your own? Pick “Another website” and write your school’s or programme’s address.
      </p>
      <div class={styles.book}>
        {cover && <img src={cover} alt="Cover of the uploaded book" />}
        <p data-testid="book-details-pages">
          {countText(draft.pages.length, 'page')} · {storyLevelLabel(draft)}
        </p>
      </div>
      {draft.notes.length > 0 && (
        <ul class="muted small" data-testid="book-details-notes">
          {draft.notes.map(note => (
            <li key={note}>{note}</li>
          ))}
        </ul>
      )}
    </>
  );
}
