/*
 * Draws one section of a lesson as a card, with a body that depends on the section's kind. The
 * sections arrive finished from the planning rules, so this code decides only their look: a
 * flowing line, a list, pages with pictures, or questions with answers.
 */
import type { LevelSection } from '../../rules/planning/curriculum/level-section.ts';
import { ASKED_TRACKS } from '../../rules/planning/curriculum/level-sections.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { BookPicture } from '../../ui/stories/BookPicture.tsx';
import { StoryPicture } from '../../ui/stories/StoryPicture.tsx';
import styles from './SectionView.module.css';

interface SectionViewProps {
  section: LevelSection;
  /** The address that prints the level's little book. */
  printBook: string | null;
}

/**
 * The print link needs both a section of kind BOOK and an address. The caller passes the same
 * address to each section, so the test of the kind keeps the link off the others.
 */
export function SectionView({ section, printBook }: SectionViewProps) {
  return (
    <Card class={styles.section} data-section={section.key}>
      <h3>{section.title}</h3>
      <SectionBody section={section} />
      {section.kind === 'BOOK' && printBook && (
        <Link class="tap-link" href={printBook}>
          Print this book
        </Link>
      )}
    </Card>
  );
}

/**
 * Narrowing on kind gives each case its own fields, such as pages for a book and items for words.
 * A new kind needs a case of its own here, because there is no default to draw it.
 */
function SectionBody({ section }: { section: LevelSection }) {
  switch (section.kind) {
    // A chain reads as steps, "cat → cap → map", and a plain set as "cat · cap · map".
    case 'WORDS':
      return <p class="reading">{section.items.join(section.chain ? ' → ' : ' · ')}</p>;
    // Both kinds hold lines of text, but kid exists only for LINES as it is used here, so the kind
    // is tested before it.
    case 'LINES':
    case 'CARD': {
      const look = classNames(section.kind === 'LINES' && section.kid && 'reading');
      // A single line is a paragraph, because a numbered list with only a 1 would suggest that
      // more follows. An empty list falls through and gives an empty ol.
      if (section.items.length === 1) return <p class={look}>{section.items[0]}</p>;
      return (
        <ol class={classNames(styles.lines, look)}>
          {section.items.map((line, index) => (
            <li key={index}>{line}</li>
          ))}
        </ol>
      );
    }
    // A page may lack a picture, and its text then stands alone. The index is the key because two
    // pages can carry the same text.
    case 'BOOK':
      return (
        <ol class={styles.pages}>
          {section.pages.map(({ text, picture }, index) => (
            <li key={index}>
              {picture && <BookPicture id={picture} />}
              <p class="kid-text">{text}</p>
            </li>
          ))}
        </ol>
      );
    // Unlike a book page, a story page passes its picture on without a test, so StoryPicture is
    // drawn for each page.
    case 'STORY':
      return (
        <ol class={classNames(styles.pages, styles.story)}>
          {section.pages.map(({ text, picture }, index) => (
            <li key={index}>
              <StoryPicture picture={picture} />
              <p class="kid-text">{text}</p>
            </li>
          ))}
        </ol>
      );
    // The layer is the key, so a section can hold one question for each layer. It also selects the
    // track set on the item, and the answer line is left out where there is no answer.
    case 'QA':
      return (
        <ul class={styles.questions}>
          {section.items.map(({ layer, team, question, answer }) => (
            <li key={layer} data-track={ASKED_TRACKS[layer]}>
              <b class="small">{team}</b>
              <p class="kid-text">{question}</p>
              {answer && <p>Answer: {answer}</p>}
            </li>
          ))}
        </ul>
      );
  }
}
