/*
 * Lays out one bookmark as a printed page of four equal strips to cut apart. `BookmarkPage` makes
 * the copies and the sheet around them, and `Strip` draws one copy.
 */
import type { ReadingBookmark } from '../../../rules/course/cards/reading-bookmarks.ts';
import { fourCopies } from '../../../rules/course/cards/word-marks.ts';
import { classNames } from '../../../ui/class-names.ts';
import { KitSheet } from '../../frame/KitSheet.tsx';
import styles from './BookmarkPage.module.css';

export function BookmarkPage({ bookmark }: { bookmark: ReadingBookmark }) {
  // The strips are keyed by position because the copies are of one bookmark and have no id of
  // their own to tell them apart.
  return (
    <KitSheet
      kind="mission"
      label={`${bookmark.title}, four strips`}
      points={16}
      data-testid="strip-page"
      data-strip={bookmark.id}
    >
      <div class={styles.strips}>
        {fourCopies(bookmark).map((copy, at) => (
          <Strip key={at} {...copy} />
        ))}
      </div>
    </KitSheet>
  );
}

/**
 * One item with an action is enough to give the whole list the `close` style. Items are keyed by
 * `head`, so two items of a bookmark must not share one.
 */
function Strip({ title, items, foot }: ReadingBookmark) {
  return (
    <div class={styles.strip} data-testid="strip">
      <h2>{title}</h2>
      <ul class={classNames(styles.items, items.some(item => item.action) && styles.close)}>
        {items.map(({ head, text, action }) => (
          <li key={head}>
            <b>{head}</b>
            <p>{text}</p>
            {action && <i data-testid="strip-action">{action}</i>}
          </li>
        ))}
      </ul>
      <b class={styles.foot} data-testid="strip-foot">
        {foot}
      </b>
    </div>
  );
}
