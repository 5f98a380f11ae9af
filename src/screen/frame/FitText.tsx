import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { classNames } from '../../ui/class-names.ts';
import styles from './FitText.module.css';

interface FitTextProps {
  /** Gives the box its room and its largest font size. */
  class?: string;
  /** A key for the content. When given, the text is fitted only when the key changes, not at every render. */
  of?: string;
  /** `span` inside a button. */
  as?: 'div' | 'span';
  children: ComponentChildren;
}

const SMALLEST = 0.35;
const SHRINK = 0.93;

/** A page is printed before the observer of sizes is asked. */
const paper = matchMedia('print');

/**
 * Nobody can scroll a projector: whatever in here is sized in `em` shrinks until it fits. The box
 * must get its size from around it.
 */
export function FitText({ class: look, of, as = 'div', children }: FitTextProps) {
  const box = useRef<HTMLDivElement>(null);
  const fittedAt = useRef('');
  const refit = () => {
    fittedAt.current = shrinkToFit(box.current!);
  };
  useLayoutEffect(refit, of === undefined ? undefined : [of]);
  useLayoutEffect(() => {
    const shown = box.current!;
    // It also reports the size that a new box has just been fitted to, and each step costs a layout.
    const sizes = new ResizeObserver(() => {
      if (sizesOf(shown) !== fittedAt.current) refit();
    });
    sizes.observe(shown);
    document.fonts.addEventListener('loadingdone', refit);
    paper.addEventListener('change', refit);
    return () => {
      sizes.disconnect();
      paper.removeEventListener('change', refit);
      document.fonts.removeEventListener('loadingdone', refit);
    };
  }, []);
  const Tag = as as 'div';
  return (
    <Tag ref={box} class={classNames(styles.box, look)} data-fit>
      <Tag class={styles.content}>{children}</Tag>
    </Tag>
  );
}

/** Gives the sizes that it ended with. */
function shrinkToFit(box: HTMLElement): string {
  const content = box.firstElementChild as HTMLElement;
  // Lets whatever floats over the text step aside meanwhile.
  content.toggleAttribute('data-fitting', true);
  for (let scale = 1; scale >= SMALLEST; scale *= SHRINK) {
    content.style.fontSize = `${scale}em`;
    const isTooHigh = content.offsetHeight > box.clientHeight + 1;
    if (!isTooHigh && content.scrollWidth <= content.clientWidth + 1) break;
  }
  const sizes = sizesOf(box);
  content.toggleAttribute('data-fitting', false);
  return sizes;
}

function sizesOf(box: HTMLElement): string {
  const content = box.firstElementChild as HTMLElement;
  return [box.clientWidth, box.clientHeight, content.scrollWidth, content.offsetHeight].join();
}
