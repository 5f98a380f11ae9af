import { useEffect } from 'preact/hooks';
import { afterPaint } from '../../ui/after-paint.ts';
import { router } from './router.ts';

/** Brings the element of this id to the top when a link names it as its `section`. */
export function useLinkedSection(id: string, onShown?: (section: HTMLElement) => void): void {
  const { query } = router;
  useEffect(() => {
    if (query.get('section') !== id) return;
    // The frame first scrolls every new page to its top.
    void afterPaint().then(() => {
      const section = document.getElementById(id);
      if (!section) return;
      section.scrollIntoView({ block: 'start', behavior: 'instant' });
      onShown?.(section);
    });
  }, [query, id]);
}
