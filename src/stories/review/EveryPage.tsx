/*
 * Lists the cover and then the pages of a story in reading order, so that an adult can check words
 * and pictures in one go. `storyImageUrl` gives the address of each picture, and `Page` draws one
 * entry. The cover is not counted: the entry at index 0 is called “Page 1”.
 */
import { type OpenedStory, storyImageUrl } from '../../rules/stories/story-entry.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './EveryPage.module.css';

export function EveryPage({ story }: { story: OpenedStory }) {
  const { title, cover_image, pages } = story.pack;
  const cover = storyImageUrl(story, cover_image);
  return (
    <Card title={`Every page (${pages.length})`}>
      <p class="muted">
        Check the words and the pictures. No story may touch on sex or intimacy (stories should be
        about good character, daily life, family and school).
      </p>
      <ul class={styles.pages}>
        <li data-testid="review-page">
          {cover && <img src={cover} alt={`Cover of ${title}`} />}
          <b>Cover</b>
        </li>
        {pages.map(({ image, text_en }, index) => (
          <Page
            key={index}
            number={index + 1}
            picture={storyImageUrl(story, image)}
            text={text_en}
          />
        ))}
      </ul>
    </Card>
  );
}

/**
 * A missing picture or missing words are said outright, so that a gap is not taken for a loading
 * fault. Text of blanks alone counts as no words. The words are drawn as plain text, so `<b>` in a
 * story file appears as those characters.
 */
function Page({ number, picture, text }: { number: number; picture: string | null; text: string }) {
  return (
    <li data-testid="review-page">
      {picture ? (
        <img src={picture} alt={`Page ${number}`} loading="lazy" />
      ) : (
        <p class={styles.noPicture}>(No picture on this page.)</p>
      )}
      <p>
        <span class="muted small">Page {number}</span>
        <br />
        {text.trim() === '' ? (
          <span class="muted">(No words on this page.)</span>
        ) : (
          <span class={`kid-text ${styles.words}`}>{text}</span>
        )}
      </p>
    </li>
  );
}
