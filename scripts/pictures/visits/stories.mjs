/*
 * Pictures the story shelf, one story from review to its last questions, and the book bank. The
 * order carries the state: the empty shelf comes before `fillShelf`, and the story is pictured as
 * not approved before the review visit approves it for the preview and reading that follow.
 */
import { fillShelf, press, pressId, shown } from './steps.mjs';
import { LITTLE, visit } from './visit.mjs';

const STORY = 'asb-23465-alake-loves-visitors';
const fillBookBank = page => page.evaluate(() => globalThis.fillBookBank());
const pickBooks = async page => {
  const book = await page.evaluate(() => globalThis.bookWithoutCredits());
  // Playwright takes files from memory as name, type and buffer, so nothing has to lie on the
  // disk.
  await page.getByTestId('storypack-files').setInputFiles([
    { name: 'the-goat.epub', mimeType: '', buffer: Buffer.from(book) },
    { name: 'photo.png', mimeType: '', buffer: Buffer.from('') },
  ]);
};

/**
 * In the review visit, Reject is opened and then cancelled, so the story ends up approved.
 */
export const STORY_VISITS = [
  visit(['no-club', 'little'], '/stories', ['stories-shelf-empty']),
  visit(LITTLE, `/story?id=${STORY}`, ['story-not-approved']),
  visit(LITTLE, '/story?id=nothing', ['story-gone']),
  visit(
    LITTLE,
    `/story/review?id=${STORY}`,
    ['story-review'],
    ['story-review-reason', press('Reject'), press('Reject this story')],
    ['story-review-approved', press('Cancel'), press('Approve for class')],
  ),
  visit(
    LITTLE,
    `/story?id=${STORY}`,
    ['story-preview'],
    ['story-read', press('Next: Read →')],
    ['story-read-marks', pressId('anchor-toggle'), pressId('whisper'), pressId('page-next')],
    ['story-questions', press('Next: Review →')],
  ),
  visit(
    LITTLE,
    '/stories',
    ['stories-shelf', fillShelf],
    ['stories-shelf-details', pickBooks, shown('book-details'), pressId('book-details-save')],
    ['stories-shelf-summary', pressId('book-details-skip'), pressId('review-tab-ALL')],
  ),
  visit(['empty'], '/books', ['book-bank']),
  visit(
    LITTLE,
    '/books',
    ['book-bank', fillShelf, fillBookBank],
    ['book-bank-edit', pressId('book-edit')],
  ),
];
