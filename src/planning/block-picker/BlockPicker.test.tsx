/*
 * Opens the picker in a browser with small plans and checks which class it starts on, which blocks
 * it lists, what a pick hands on and which words the class gets to see. mayRead is a plain
 * function here, so a test can refuse a single text.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { blockViewNumber } from '../../rules/course/run/stop-navigation.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { BlockPicker } from './BlockPicker.tsx';

/**
 * One block for everyone, one switched off, and a station round each for B1 and B2: of these, a
 * class should list the warm-up and its own round.
 */
const plan = aPlan([
  aBlock('silent_signal', { instance_id: 'warm-up' }),
  aBlock('break', { instance_id: 'off', enabled: false }),
  aBlock('station_split', { instance_id: 'round-1', content: { left_group: 'B1' } }),
  aBlock('station_split', { instance_id: 'round-2', content: { left_group: 'B2' } }),
]);
const blocks = page.getByTestId('block-picker-block');
/**
 * The buttons carry the block's number in the plan, which need not be its place in the list.
 */
const numbers = () => blocks.elements().map(block => Number(block.getAttribute('data-block')));
const numberOf = (id: string) => blockViewNumber(plan, id);

test('it opens on the class at the screen, lists only its screen blocks, and hands on the pick', async () => {
  const onpick = vi.fn();
  mount(
    <BlockPicker
      teams={[aClass()]}
      config={aClub().config}
      plan={plan}
      mayRead={() => true}
      onScreen="round-2"
      isDone={id => id === 'warm-up'}
      onpick={onpick}
    />,
  );
  await expect
    .element(page.getByRole('button', { pressed: true }))
    .toHaveTextContent(/Squares.*2 blocks/);
  // Neither levels nor tracks may show, be it in the text or in a tooltip.
  expect(page.getByTestId('block-picker').element().textContent).not.toMatch(/F1|F2|INT|ADV/);
  expect(page.getByTitle(/Fundamental/).query()).toBeNull();
  expect(numbers()).toEqual(['warm-up', 'round-2'].map(numberOf));
  await expect.element(blocks.first()).toHaveAttribute('data-done', 'true');
  await expect.element(blocks.last()).toHaveTextContent('On screen now');

  await page.getByRole('button', { name: /Sunrise/ }).click();
  // For the B1 class the last block is round-1, so the pick carries that block's number and the
  // track of the class now chosen.
  await blocks.last().click();
  expect(onpick).toHaveBeenCalledExactlyOnceWith(numberOf('round-1'), 'B1');
});

test('names that the class may not read give way to a shape and a number', async () => {
  mount(
    <BlockPicker
      teams={[aClass({ name: 'Level 1 beginners' })]}
      config={aClub().config}
      plan={plan}
      mayRead={text => text !== 'Warm-up'}
      onScreen="warm-up"
      isDone={() => false}
      onpick={() => undefined}
    />,
  );
  await expect.element(blocks.first()).toHaveTextContent('Block 1');
  await expect.element(page.getByTestId('block-picker-class').first()).toHaveTextContent('Circles');
  expect(page.getByTestId('block-picker').element().textContent).not.toContain('Level');
});

test('two cards are told apart by their titles, but for one that the class may not read', async () => {
  const titles = ['Welcome', 'Obi is 8', 'Our first lesson'];
  const cards = titles.map(card_title =>
    aBlock('custom_card', { instance_id: card_title, content: { card_title } }),
  );
  mount(
    <BlockPicker
      teams={[aClass()]}
      config={aClub().config}
      plan={aPlan(cards)}
      mayRead={text => !text.includes('Obi')}
      onScreen={null}
      isDone={() => false}
      onpick={() => undefined}
    />,
  );
  // With one title refused, the second card has to do without it, while the third still shows both
  // its label and its title.
  await expect.element(blocks.last()).toHaveTextContent(/Custom card.*Our first lesson/);
  expect(page.getByTestId('block-picker').element().textContent).not.toContain('Obi');
});
