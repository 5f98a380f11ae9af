/*
 * Builds one page from a small game state and checks the HTML text and the file name made from it.
 */
import { expect, test } from 'vitest';
import { classPageFileName, classPageHtml, classPageOf } from './class-page.ts';

/**
 * Only the second note carries the state's round, 4. The title and that note hold each character
 * that has to be escaped.
 */
const page = classPageOf(
  {
    round: 4,
    notes: [
      { round: 3, zone: 'WORD', text: 'from another round' },
      { round: 4, zone: 'SENTENCE', text: 'Obi\'s hen <b>said</b> "Tom & Jerry"' },
    ],
  },
  { title: 'A <Hen>', story: ['The hen sat.'] },
  '2026-03-07',
);

test('the class takes home its story and its own sentences as plain text', () => {
  const html = classPageHtml(page);
  // Eleven array entries joined by line breaks; the style rules take two of them.
  expect(html.split('\n')).toHaveLength(11);
  expect(html).toContain('<h1>A &lt;Hen&gt;</h1>');
  expect(html).toContain('<section><p>The hen sat.</p></section>');
  expect(html).toContain(
    '<section class="ours"><p>Obi\'s hen &lt;b&gt;said&lt;/b&gt; &quot;Tom &amp; Jerry&quot;</p></section>',
  );
  expect(html).not.toContain('from another round');
  expect(classPageFileName(page)).toBe('our-class-page-2026-03-07.html');
});

test('a class that wrote nothing still gets its page', () => {
  expect(classPageHtml({ ...page, lines: [] })).toContain('<section class="ours"></section>');
});
