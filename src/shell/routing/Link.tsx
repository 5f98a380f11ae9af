import type { AnchorHTMLAttributes, ComponentChildren } from 'preact';
import { mayOpenPath } from '../session/permissions.ts';
import { parseFragment } from './router.ts';

export interface LinkProps extends Omit<AnchorHTMLAttributes, 'href' | 'role' | 'icon'> {
  href: string;
  /** Draws nothing for an adult who may not open the page: for words that only say where it leads. */
  alone?: boolean;
  children?: ComponentChildren;
}

/** A link to a page of the application; only its words for an adult who may not open that page. */
export function Link({ href, alone = false, children, ...rest }: LinkProps) {
  if (!mayFollow(href)) return alone ? null : children;
  return (
    <a {...rest} href={href}>
      {children}
    </a>
  );
}

/** Whether the signed-in adult may open the page that a link leads to. */
export function mayFollow(href: string): boolean {
  return !href.startsWith('#') || mayOpenPath(parseFragment(href).path);
}
