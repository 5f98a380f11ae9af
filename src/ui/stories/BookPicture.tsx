import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import {
  type BookArtPicture,
  type BookArtTone,
  bookArtPicture,
} from '../../data/course/book-art.ts';
import styles from './BookPicture.module.css';

interface Props {
  /** A page of a little book or of a weekly lesson's story, such as `sa-f1-l01-p3` or `g1w1-p1`. */
  id: string;
  tone?: BookArtTone;
}

/** A 4:3 box that stays empty while its picture loads, and when there is none. */
export function BookPicture({ id, tone = 'color' }: Props) {
  const loaded = useSignal<(Props & { picture: BookArtPicture | null }) | null>(null);

  useEffect(() => {
    let isWanted = true;
    void bookArtPicture(id, tone).then(picture => {
      if (isWanted) loaded.value = { id, tone, picture };
    });
    return () => {
      isWanted = false;
    };
  }, [id, tone]);

  const picture = loaded.value?.id === id && loaded.value.tone === tone && loaded.value.picture;
  return (
    <div class={styles.box} data-picture={id}>
      {picture && (
        <>
          <img src={picture.back} alt="" />
          <img src={picture.front} alt="" />
        </>
      )}
    </div>
  );
}
