/*
 * Wraps a built script and style into one complete HTML document and sends it with a content
 * policy that names both by their hashes. Policy and body are made from the same two texts, so the
 * browser runs what the server put in and refuses any other inline script.
 */
import { createHash } from 'node:crypto';
import type { Reply } from './reply.ts';

const TITLES = {
  remote: 'Phone remote',
  bridge: 'Sync with the laptop',
  probe: 'Connection probe',
};

export type PageName = keyof typeof TITLES;
export type BuiltPages = Readonly<Record<PageName, { script: string; style: string }>>;

/** One file with all in it. No opener policy: that would cut a pop-up off from the application. */
export function pageReply(pages: BuiltPages, name: PageName, host: string): Reply {
  const { script, style } = pages[name];
  const policy = [
    "default-src 'none'",
    `script-src ${hashOf(script)}`,
    `style-src ${hashOf(style)}`,
    // Older browsers do not count sockets as 'self'.
    `connect-src 'self' ws://${host}`,
    'img-src data:',
    "base-uri 'none'",
    "form-action 'none'",
    "frame-ancestors 'none'",
  ];
  // A browser hashes the exact text between the tags, so even one space added beside the script or
  // style here would make it refuse them.
  const body = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="data:,">
<title>${TITLES[name]}</title>
<style>${style}</style>
<main><p class="brand">Zembri Lumbrel</p><h1>${TITLES[name]}</h1><div id="page"></div></main>
<script>${script}</script>
</html>`;
  const headers = {
    'Content-Type': 'text/html; charset=utf-8',
    'Content-Security-Policy': policy.join('; '),
    'X-Frame-Options': 'DENY',
  };
  return { status: 200, body, headers };
}

function hashOf(text: string): string {
  return `'sha256-${createHash('sha256').update(text).digest('base64')}'`;
}
