/*
 * Builds the mentor handbook as a page to print, in two columns of sections. Most sections are
 * looked up by id among the handbook parts, while the one on helping a reader is put together from
 * a reading bookmark and the mentor's own notes. Both kinds end in `Section`, which gives them the
 * same card and heading.
 */
import type { ComponentChildren } from 'preact';
import {
  type HandbookPart,
  MENTOR_DONTS,
  MENTOR_HANDBOOK_PARTS,
  MENTOR_IGBO_NOTE,
  MENTOR_INTRO,
} from '../../content/guides/mentor-handbook.ts';
import { READING_BOOKMARKS } from '../../content/seasons/season-a/bookmarks.ts';
import { DRAFT_TAG } from '../../rules/course/buddies/mentors.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './GuideMentor.module.css';
import { GuideLines } from './GuideText.tsx';
import guides from './guides.module.css';
import { PrintOnePage } from './PrintOnePage.tsx';
import { TaggedTitle } from './TaggedTitle.tsx';

/**
 * Looked up once, when the module loads. The steps come from the bookmark itself, so handbook and
 * bookmark cannot differ. The `!` relies on this id being in the list: without it,
 * `BOOKMARK.items` would throw on rendering.
 */
const BOOKMARK = READING_BOOKMARKS.find(({ id }) => id === 'PAUSE_PROMPT_PRAISE')!;

export function GuideMentor() {
  return (
    <div class="page" data-testid="guide-mentor">
      <PrintOnePage testid="mh-print" />
      <div class={`page ${styles.handbook}`}>
        <Card>
          <TaggedTitle title="MENTOR handbook" tag={DRAFT_TAG} tagTestid="mh-draft" />
          <p>{MENTOR_INTRO}</p>
        </Card>
        <div class={styles.columns}>
          <div class="page">
            <Part id="helper" />
            <PausePromptPraise />
          </div>
          <div class="page">
            <Part id="circle" />
            <Part id="adults" />
          </div>
        </div>
      </div>
    </div>
  );
}

/**
 * The id must belong to one of the handbook parts, as the `!` leaves no fallback. The order on the
 * page comes from `GuideMentor`, not from the list.
 */
function Part({ id }: Pick<HandbookPart, 'id'>) {
  const { title, lines } = MENTOR_HANDBOOK_PARTS.find(part => part.id === id)!;
  return (
    <Section id={id} title={title}>
      <GuideLines lines={lines} />
    </Section>
  );
}

function PausePromptPraise() {
  return (
    <Section id="ppp" title="Helping an F1 reader: Pause, Prompt, Praise">
      <ol class={guides.lines} data-testid="mh-ppp">
        {BOOKMARK.items.map(({ head, text }) => (
          <li key={head}>
            <strong>{head}.</strong> {text}
          </li>
        ))}
      </ol>
      <p>
        <strong>Do not:</strong>
      </p>
      <GuideLines lines={MENTOR_DONTS} />
      <p>{MENTOR_IGBO_NOTE}</p>
    </Section>
  );
}

/**
 * Ties the card to its heading: the id 'helper' gives the heading `mh-helper`, and
 * `aria-labelledby` names the card by it. Two sections with the same id would clash.
 */
function Section(props: { id: string; title: string; children: ComponentChildren }) {
  const { id, title, children } = props;
  return (
    <Card aria-labelledby={`mh-${id}`} data-testid="mh-section" data-id={id}>
      <h2 id={`mh-${id}`}>{title}</h2>
      {children}
    </Card>
  );
}
