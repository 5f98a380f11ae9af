/*
 * Holds the wording and the list layout for import results, with the nouns and verbs left to the
 * caller.
 */
import type { Shortfall } from '../../data/storage-space.ts';
import { bytesToMb } from '../../rules/model/club-config.ts';
import styles from './ImportNews.module.css';

/* What the panels for files and for the online library both say. */

export const WAIT_FOR_REVIEW = 'They wait for review before they go on the class shelf.';

/**
 * With "files" and "added" it reads "these files need about …" and "Nothing was added."
 */
export function noSpaceText({ need, free }: Shortfall, things: string, done: string): string {
  return (
    `Not enough space: these ${things} need about ${bytesToMb(need)} MB free and this device has ` +
    `${bytesToMb(free)} MB left. Nothing was ${done}. Delete some stories or free up space on the ` +
    'device, then try again.'
  );
}

interface FileSentencesProps {
  files: readonly (readonly [file: string, sentences: readonly string[]])[];
  'data-testid': string;
}

/**
 * Keyed by position, because two files from different folders can have the same name.
 */
export function FileSentences({ files, ...rest }: FileSentencesProps) {
  return (
    <ul class={styles.files} {...rest}>
      {files.map(([file, sentences], index) => (
        <li key={index}>
          <b>{file}</b>: {sentences.join(' ')}
        </li>
      ))}
    </ul>
  );
}
