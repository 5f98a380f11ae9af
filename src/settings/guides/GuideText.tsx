/*
 * Turns the guides' marked-up strings into words, links and bold names. `textPieces` does the
 * splitting; `GuideText` picks an element for each piece, and `GuideLines` runs a whole list of
 * lines through it.
 */
import { type GuideLine, lineText, textPieces } from '../../content/guides/guide-text.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { itemHref } from '../../shell/routing/nav-links.ts';
import { locateNav } from '../../shell/routing/nav-table.ts';
import { href } from '../../shell/routing/router.ts';
import styles from './guides.module.css';

/** The signs of the marking screens keep their colours. */
const MARK_CLASSES: Readonly<Record<string, string | undefined>> = {
  '/': styles.wrong,
  '⊘': styles.selfCorrected,
};

export function GuideText({ text }: { text: string }) {
  return (
    <>
      {textPieces(text).map((piece, index) => {
        if (piece.kind === 'words') return piece.text;
        // A piece that is neither words nor a link is bold. Only '/' and '⊘' also get a class;
        // other texts find none in the table.
        return piece.kind === 'link' ? (
          <Link key={index} href={pageHref(piece.path)}>
            {piece.text}
          </Link>
        ) : (
          <strong key={index} class={MARK_CLASSES[piece.text]}>
            {piece.text}
          </strong>
        );
      })}
    </>
  );
}

/** Where the navigation leads, too: without the next session, Schedule Builder would open the templates. */
function pageHref(path: string): string {
  const item = locateNav(path)?.item;
  // Only an exact match takes the address of the navigation item. A path that belongs to an item
  // but differs from it keeps its own.
  return item?.path === path ? itemHref(item) : href(path);
}

interface GuideLinesProps {
  lines: readonly GuideLine[];
  isNumbered?: boolean | undefined;
}

/**
 * A line is a plain string or an object that can also carry a test id; `lineText` gets the words
 * from either.
 */
export function GuideLines({ lines, isNumbered }: GuideLinesProps) {
  const List = isNumbered ? 'ol' : 'ul';
  return (
    <List class={styles.lines}>
      {lines.map((line, index) => (
        <li key={index} data-testid={typeof line === 'string' ? undefined : line.testid}>
          <GuideText text={lineText(line)} />
        </li>
      ))}
    </List>
  );
}
