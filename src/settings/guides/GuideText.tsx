import { type GuideLine, lineText, textPieces } from '../../content/guides/guide-text.ts';
import { Link } from '../../shell/routing/Link.tsx';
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
        return piece.kind === 'link' ? (
          <Link key={index} href={href(piece.path)}>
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

interface GuideLinesProps {
  lines: readonly GuideLine[];
  isNumbered?: boolean | undefined;
}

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
