import { FOCUS_ROUTES, isBigScreenRoute, isCompact, isFamilyRoute } from './layout.ts';

const root = document.documentElement;

/** Tells the style sheets what kind of page is shown; gives the clean-up function. */
export function markDocument(path: string, isPageShown: boolean, hasBlobs: boolean): () => void {
  root.toggleAttribute('data-compact', isPageShown && isCompact(path));
  root.toggleAttribute(
    'data-plain-font',
    isBigScreenRoute(path) || isFamilyRoute(path) || path === '/cards',
  );
  root.toggleAttribute('data-blobs', hasBlobs);
  if (FOCUS_ROUTES.has(path)) root.dataset['focus'] = 'route';
  return () => {
    // A big-screen page sets a value of its own, which stays.
    if (root.dataset['focus'] === 'route') delete root.dataset['focus'];
  };
}
