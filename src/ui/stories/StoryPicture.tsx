/*
 * Resolves a lesson's picture placeholder to an image address and shows the image, or a framed
 * stock drawing when there is no address. The brief becomes the image's alternative text in one
 * case and the visible caption in the other.
 */
import { linePictureUrl, pictureUrl } from '../../content/pictures/picture-table.ts';
import type { PicturePlaceholder } from '../../rules/course/lesson/lesson-script.ts';
import styles from './StoryPicture.module.css';

interface StoryPictureProps {
  picture: PicturePlaceholder;
  tone?: 'color' | 'line';
}

/** A picture of a lesson's story or word; where none is drawn, the words that describe it. */
export function StoryPicture({ picture, tone = 'color' }: StoryPictureProps) {
  const { placeholder_id: id, brief } = picture;
  // The picture's own `src` wins over the lookup by id. Because of `||`, an empty `src` also falls
  // through to the lookup for the chosen tone.
  const src = picture.src || (tone === 'line' ? linePictureUrl(id) : pictureUrl(id));
  if (src) {
    return (
      <img
        src={src}
        alt={brief}
        draggable={false}
        class={styles.picture}
        data-testid="story-picture"
        data-picture={id}
      />
    );
  }
  return (
    <figure class={styles.placeholder} data-testid="picture-placeholder" data-picture={id}>
      <svg viewBox="0 0 64 48" aria-hidden="true">
        <rect x="2" y="2" width="60" height="44" rx="5" />
        <circle cx="46" cy="15" r="5" />
        <path d="M2 40 20 22l14 14 9-8 19 14" />
      </svg>
      <figcaption>{brief}</figcaption>
    </figure>
  );
}
