/*
 * Drives the card screen in a real browser, since layout, fonts, key events and the wake lock are
 * what is being checked. `openCards` puts the kind in the address, mounts the screen and can go on
 * to a form; `cutTexts` then measures the card that is showing. The tests cover the keys, the way
 * back, the lock on leaving, and whether the text fits at different sizes and with a late font.
 */
import { render } from 'preact';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { CardScreen } from './CardScreen.tsx';

/**
 * Exact, because a plain string would also match as part of a longer button name.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const body = () => page.getByTestId('card-body').element() as HTMLElement;

async function openCards(kind: string, form?: string): Promise<HTMLElement> {
  // Set before mounting: the screen takes the kind from the address at its first render only.
  router.query = new URLSearchParams({ kind });
  const host = mount(<CardScreen />);
  // Without a form the picker stays open. With one, the wait makes sure that a card is there
  // before a test measures it or presses keys.
  if (form) {
    await button(form).click();
    await expect.element(page.getByTestId('card-body')).toBeVisible();
  }
  return host;
}

/** The texts of the card that reach beyond the stage. */
function cutTexts(): string[] {
  // The stage is the direct parent of the body. Text that just touches its edge counts as inside.
  const stage = body().parentElement!.getBoundingClientRect();
  return [...body().querySelectorAll('span')]
    .filter(text => {
      const { left, right, top, bottom } = text.getBoundingClientRect();
      return left < stage.left || right > stage.right || top < stage.top || bottom > stage.bottom;
    })
    .map(text => text.textContent);
}

test('cards change under the blank, and Escape closes the list before the form', async () => {
  await openCards('big', 'Big form 2');
  await expect.element(button('‹ Previous')).toBeDisabled();
  // `dispatchEvent` returns false once a handler has called `preventDefault`, so true means that
  // the screen left the key to the browser.
  const isLeftAlone = (key: string) =>
    dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }));
  // On card 1 of 7 there is nothing before and no card 8, so both keys are left alone. `b` is
  // taken, and it blanks the screen for the steps that follow.
  expect(['ArrowLeft', '8', 'b'].map(isLeftAlone)).toEqual([true, true, false]);

  // Two steps forward from card 1 give `3 / 7` while the card itself stays hidden.
  await userEvent.keyboard('{ArrowRight}{PageDown}');
  await expect.element(button('3 / 7')).toBeVisible();
  await expect.element(page.getByTestId('card-body')).not.toBeInTheDocument();
  await button('Show card').click();
  await expect.element(page.getByTestId('card-screen')).toHaveAttribute('data-card', 'WORDS');
  expect(cutTexts()).toEqual([]);

  await button('3 / 7').click();
  await button('7. Made-up word grid').click();
  await expect.element(button('Next ›')).toBeDisabled();
  await button('7 / 7').click();
  // The first Escape closes only the list and leaves the card; the second goes back to the picker,
  // where the kind is still chosen.
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByTestId('cards-list')).not.toBeInTheDocument();
  await expect.element(page.getByTestId('card-body')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(button('Big assessment')).toHaveAttribute('aria-pressed', 'true');
});

test('a card stays lit while it is read, and neither Back nor a held key takes it from the child', async () => {
  const request = vi.spyOn(navigator.wakeLock, 'request');
  onTestFinished(() => request.mockRestore());
  await signInAs('TEACHER');
  await openCards('placement', 'Form A');
  await expect.poll(() => request.mock.calls).toHaveLength(1);

  await button('1 / 5').click();
  // A held key sends further events with `repeat` set. The first Escape closes the list, and the
  // repeated one must not go on to close the form.
  for (const repeat of [false, true]) {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', repeat }));
  }
  await expect.element(page.getByTestId('cards-list')).not.toBeInTheDocument();
  await expect.element(page.getByTestId('card-body')).toBeVisible();

  history.back();
  await expect.element(button('Placement')).toHaveAttribute('aria-pressed', 'true');
  expect(session.status).toBe('unlocked');
});

test('a child who held the cards finds no way to the records', async () => {
  await signInAs('TEACHER');
  // Unmounting runs the screen's cleanup, as leaving the page does.
  const leave = (host: HTMLElement) => render(null, host);
  // No form was opened, so no card was shown and the session stays unlocked.
  leave(await openCards('placement'));
  expect(session.status).toBe('unlocked');

  const host = await openCards('placement', 'Form A');
  await button('Back').click();
  await expect.element(button('Form A')).toBeVisible();
  // Leaves from the picker, not from a card: having shown cards once is enough to lock.
  leave(host);
  await expect.poll(() => session.status).toBe('locked');
});

test('an address that names no kind chooses none', async () => {
  // `toString` is inherited by plain objects, so a lookup by key would find something; the screen
  // has to compare kinds.
  await openCards('toString');
  await expect.element(button('Placement')).toHaveAttribute('aria-pressed', 'false');
  expect(page.getByTestId('cards-form').elements()).toEqual([]);
});

test.each(['placement', 'skill', 'big'])(
  '%s cards stand whole, also when the screen turns',
  async kind => {
    await openCards(kind, kind === 'big' ? 'Big form 1' : 'Form A');
    const count = kind === 'placement' ? 5 : 7;
    for (const [width, height] of [
      [1280, 720],
      [360, 640],
    ] as const) {
      await page.viewport(width, height);
      await expect.poll(cutTexts).toEqual([]);
      // Counting down makes each press a real jump. A form opens on card 1 and the first viewport
      // ends there, so starting at 1 would press for the card already showing.
      for (let position = count; position >= 1; position -= 1) {
        await userEvent.keyboard(String(position));
        await expect.element(button(`${position} / ${count}`)).toBeVisible();
        expect(cutTexts()).toEqual([]);
        // Keeps the text from passing the fit check merely by shrinking too far.
        expect(Number(body().dataset['size'])).toBeGreaterThan(20);
      }
    }
  },
);

test('a font that arrives late, and is wider, costs the longest line no word', async () => {
  await page.viewport(1280, 720);
  await openCards('placement', 'Form A');
  const before = Number(body().dataset['size']);

  const font = new URL('../../../ui/fonts/latin/Andika-Bold.woff2', import.meta.url);
  const style = document.head.appendChild(document.createElement('style'));
  onTestFinished(() => style.remove());
  // `Late` draws its letters at 140% and `Andika` stands in until it has loaded, so the text grows
  // after it was first fitted.
  style.textContent = `
    @font-face { font-family: Late; src: url(${font}); size-adjust: 140%; }
    [data-testid=card-body] { font-family: Late, Andika !important; }`;

  // A smaller size proves that the card was fitted again after the font came; only then does the
  // check for cut text say anything about the new font.
  await expect.poll(() => Number(body().dataset['size'])).toBeLessThan(before);
  expect(cutTexts()).toEqual([]);
});
