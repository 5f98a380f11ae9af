/*
 * Mounts the story components and checks the rendered lines, marks, cues and credits through
 * computed styles and test ids. The last test follows object URLs instead: it imports two stories,
 * shows them one after the other through `useStory` and `StoryCover`, and compares the addresses
 * made with those released. Its steps depend on their order, since each wait fixes how far loading
 * has come before the next change.
 */
import { signal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { importStoryPack } from '../../data/stories/import-story-pack.ts';
import { watchStory } from '../../data/stories/watch-story.ts';
import { LICENCE_URLS } from '../../rules/stories/pack/licences.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { getStore } from '../../store/store.ts';
import { mount } from '../../testing/mount.tsx';
import { aStoryFile, aStoryPack, DOT_PICTURE } from '../../testing/stories/stories.ts';
import { PointerText } from './PointerText.tsx';
import { StoryCover } from './StoryCover.tsx';
import { StoryReader } from './StoryReader.tsx';
import { useStory } from './use-story.ts';

// Undoes the spies on `URL` and the replaced `getStoryImage`, which would otherwise stay in place
// on the shared store for a later test.
afterEach(() => vi.restoreAllMocks());

const story: OpenedStory = {
  pack: aStoryPack({ license: 'CC BY-NC-SA 4.0', license_url: LICENCE_URLS['CC BY-NC-SA 4.0'] }),
  origin: 'IMPORTED',
  images: { 'p01.png': DOT_PICTURE },
};
/**
 * Typed as `never` so that the empty set fits where a set of categories is expected.
 */
const NONE = new Set<never>();
const texts = (host: Element, selector: string) =>
  [...host.querySelectorAll(selector)].map(element => element.textContent?.trim());

test('a page keeps its lines, with grammar marks or with the pointer; the credits follow the last', () => {
  const marked = mount(
    <StoryReader story={story} pageIndex={1} active={new Set(['PAST_TENSE'])} />,
  );
  expect(texts(marked, '[data-anchor]')).toEqual(['barked', 'laughed']);
  expect(marked.querySelectorAll('br, img')).toHaveLength(1);

  const pointed = mount(
    <StoryReader story={story} pageIndex={1} active={NONE} pointer activeWord={3} />,
  );
  // A word without a background computes to fully transparent black, so what is left is the lit
  // words, whatever colour the stylesheet gives them.
  const lit = [...pointed.querySelectorAll('[data-word]')].filter(
    word => getComputedStyle(word).backgroundColor !== 'rgba(0, 0, 0, 0)',
  );
  expect(lit.map(word => word.textContent)).toEqual(['Ada']);
  expect(texts(pointed, '[data-testid=pointer-cue]')).toEqual(['Point to each word']);

  const credits = mount(<StoryReader story={story} pageIndex={2} active={NONE} />);
  expect(texts(credits, '[data-testid=story-licence]')).toEqual([
    'CC BY-NC-SA 4.0 Non-commercial use only. Shared under the same licence.',
  ]);
});

test('the cue names the key only where there is one, and a tag outlines its own words', () => {
  const cue = (props: object) =>
    texts(mount(<PointerText text="Go" active={null} {...props} />), '[data-testid=pointer-cue]');
  // Without keys the cue element stays but is empty, hence `['']`; with `cue: false` there is no
  // element at all, hence `[]`.
  expect([cue({}), cue({ keys: false }), cue({ cue: false })]).toEqual([
    ['Space read along, word by word'],
    [''],
    [],
  ]);
  const tagged = mount(
    <PointerText text="Ada ran home" active={null} tags={['NOUN', 'VERB']} tag="VERB" />,
  );
  const outlines = [...tagged.querySelectorAll('[data-word]')].map(
    word => getComputedStyle(word).outlineStyle,
  );
  // Tags belong to words by position: `ran` has the chosen VERB, `Ada` has NOUN, and `home` has no
  // tag, so only the second is outlined.
  expect(outlines).toEqual(['none', 'solid', 'none']);
});

test('every picture address is released exactly once, those of late answers too', async () => {
  for (const story_id of ['one', 'two'])
    await importStoryPack(getStore(), aStoryFile({ story_id }));
  const made = vi.spyOn(URL, 'createObjectURL');
  const released = vi.spyOn(URL, 'revokeObjectURL');
  const shown = signal<string | null>('one');
  function Both({ id }: { id: string }) {
    const { story: opened } = useStory(id);
    return (
      <p data-opened={opened?.pack.story_id}>
        <StoryCover head={{ pack: aStoryPack({ story_id: id }), origin: 'IMPORTED' }} />
      </p>
    );
  }
  // Reading the signal here redraws on each change; null unmounts `Both`, which runs the clean-up
  // of its hooks.
  const Shown = () => shown.value && <Both id={shown.value} />;
  const host = mount(<Shown />);
  await expect.poll(() => host.querySelector('[data-opened=one] img')).not.toBeNull();

  // The second story is left while its cover is still being read.
  let answer = (_cover: Blob) => {};
  // The promise runs its callback at once, so `answer` is already the real resolver when it is
  // called further down.
  const coverRead = new Promise<Blob>(resolve => (answer = resolve));
  const readCover = vi.spyOn(getStore(), 'getStoryImage').mockReturnValue(coverRead);
  shown.value = 'two';
  // `data-opened` is set only once the story has loaded, so this waits for the story and not for
  // its cover.
  await expect.poll(() => host.querySelector('[data-opened=two] span')).not.toBeNull();
  expect(readCover).toHaveBeenCalledOnce();
  shown.value = null;
  // Five addresses must be back before the late cover arrives, so that its own release is counted
  // separately.
  await expect.poll(() => released.mock.calls.length).toBe(5);
  answer(new Blob(['late']));

  const onStory = vi.fn();
  // Stopped before the story can arrive, and stopped twice: the callback must stay silent and no
  // address may be released a second time.
  const stop = watchStory('one', onStory);
  stop();
  stop();

  await expect.poll(() => released.mock.calls.length).toBe(8);
  // Comparing the sorted lists, not just their lengths, catches both an address that was never
  // released and one released twice.
  expect(released.mock.calls.flat().sort()).toEqual(
    made.mock.results.map(({ value }) => value).sort(),
  );
  expect(onStory).not.toHaveBeenCalled();
});
