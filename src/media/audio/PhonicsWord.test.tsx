/*
 * Mounts the word in a real browser page and checks it through its data attributes, which tell
 * what a tap played and whether the gloss is open. Words are built from a short spelling by
 * `aWord`. Clips come either from the voice store, which is emptied after each test, or from a
 * host that `hostHas` sets up.
 */
import { useSignal } from '@preact/signals';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { deleteVoiceStore, putClip } from '../../data/media/voice-store.ts';
import type { SoundButtonWord } from '../../rules/course/words/sound-buttons.ts';
import { aRecording, hostHas } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { PhonicsWord } from './PhonicsWord.tsx';

/** "b oo k"; a star marks the ends of a magic e. */
function aWord(spelled: string, more: Partial<SoundButtonWord> = {}): SoundButtonWord {
  // "c a* k e*" gives c and k a dot and a and e an arc; "oo" would get a dash for its two letters.
  const segments = spelled.split(' ').map(part => {
    const text = part.replace('*', '');
    const plain = text.length > 1 ? 'dash' : 'dot';
    return { text, mark: text === part ? plain : 'arc' } as const;
  });
  // The word is joined from the texts without stars, so the example spells "cake", which is what
  // the phoneme lookup receives.
  return { word: segments.map(({ text }) => text).join(''), segments, ...more };
}

// A clip left in the store could make a later test play a recording where it expects none.
afterEach(deleteVoiceStore);

const word = page.getByTestId('phonics-word');
const tap = (text: string) => page.getByRole('button', { name: `Sound ${text}` }).click();
/**
 * Reads the page at once, without waiting, and gives null for an element that lacks the attribute.
 */
const attributes = (selector: string, name: string) =>
  [...document.querySelectorAll(selector)].map(element => element.getAttribute(name));

// The pairs share a spelling but not a sound, so the phoneme has to come from the whole word and
// not from the letters of the cell.
test.each([
  ['b oo k', 'oo', 'oo_short'],
  ['m oo n', 'oo', 'oo_long'],
  ['th i n', 'th', 'th_unvoiced'],
  ['th i s', 'th', 'th_voiced'],
])('in %s a tap on %s plays %s', async (spelled, cell, phoneme) => {
  // Only the expected phoneme is stored.
  await putClip(aRecording(`audio/phonemes/${phoneme}.opus`, 0.1));
  mount(<PhonicsWord word={aWord(spelled)} />);
  await tap(cell);
  await expect.element(word).toHaveAttribute('data-played', 'recording');
  await expect.element(word).toHaveAttribute('data-phoneme', phoneme);
});

test('a magic e lights both its ends for a moment, and a missing clip does not beep', async () => {
  hostHas({});
  mount(<PhonicsWord word={aWord('c a* k e*')} changed={0} />);
  // Cell 0 lies outside the arc; cells 1 to 3 are its start, middle and end.
  expect(attributes('[data-testid=pw-mark]', 'data-arc')).toEqual([null, 'from', 'mid', 'to']);
  expect(attributes(':has(> [data-testid=pw-changed])', 'data-group')).toEqual(['0']);
  // The click goes straight to the element and the light is read after one microtask, well before
  // the light goes out by itself.
  document.querySelector<HTMLElement>('[data-group="3"]')!.click();
  await Promise.resolve();
  // The tap was on the final e, yet its partner at 1 lights too.
  expect(attributes('[data-lit]', 'data-group')).toEqual(['1', '3']);
  await expect.element(word).toHaveAttribute('data-played', 'none');
  await expect.element(word).toHaveAttribute('data-phoneme', 'ai');
  await expect.poll(() => attributes('[data-lit]', 'data-group')).toEqual([]);
});

// The apostrophe has no phoneme, which shows as an empty string, and the empty `asked` proves that
// no file was requested for it.
test('a cell without a sound plays nothing', async () => {
  const asked = hostHas({});
  mount(<PhonicsWord word={aWord("i t ' s")} />);
  await tap("'");
  await expect.element(word).toHaveAttribute('data-played', 'none');
  await expect.element(word).toHaveAttribute('data-phoneme', '');
  expect(asked).toEqual([]);
});

test('hidden marks keep their room', () => {
  const [on, off] = [true, false].map(marks => {
    const host = mount(<PhonicsWord word={aWord('sh i p')} marks={marks} />);
    const { width, height } = host.firstElementChild!.getBoundingClientRect();
    const mark = host.querySelector('[data-testid=pw-mark]')!;
    return { width, height, isShown: mark.checkVisibility({ visibilityProperty: true }) };
  });
  expect(on!.isShown).toBe(true);
  // Spreading `on` demands the same width and height, with visibility as the one difference.
  expect(off).toEqual({ ...on, isShown: false });
});

const FISH = aWord('f i sh', { igbo_gloss: 'azụ' });

/**
 * A caller that keeps the open state itself and hands it back through `glossOpen`.
 */
function Steered() {
  const isOpen = useSignal(false);
  const setOpen = (next: boolean) => {
    isOpen.value = next;
  };
  return <PhonicsWord word={FISH} glossOpen={isOpen.value} onGlossOpen={setOpen} />;
}

test.each([
  ['by itself', <PhonicsWord key="own" word={FISH} />],
  ['through its caller', <Steered key="steered" />],
])('the gloss opens and closes %s', async (_, content) => {
  mount(content);
  await page.getByRole('button', { name: 'Igbo meaning of fish' }).click();
  await expect.element(word).toHaveAttribute('data-gloss', 'open');
  (page.getByRole('button', { name: 'azụ' }).element() as HTMLElement).click();
  await expect.element(word).toHaveAttribute('data-gloss', 'closed');
});

// `glossOpen` is passed on purpose: the variant must win over it. The text is exactly "fish", so
// neither the Igbo nor the "ig" of the toggle is drawn.
test('in a sentence a word has no buttons and no gloss', () => {
  const host = mount(<PhonicsWord word={FISH} variant="sentence" glossOpen />);
  expect(host.querySelector('button')).toBeNull();
  expect(host.textContent).toBe('fish');
});
