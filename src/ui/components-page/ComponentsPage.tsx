/*
 * Puts all the sample cards on one page, with a switch for the display size at the top. The switch
 * doesn't pass the size down to the cards: it sets attributes on the root element, where the
 * styles of the whole document can react to them. The state here only keeps the radio group in
 * step.
 */
import { useState } from 'preact/hooks';
import { RadioGroup } from '../fields/RadioGroup.tsx';
import { PageHeader } from '../layout/PageHeader.tsx';
import logo from '../logo/logo-96.png';
import { Actions } from './Actions.tsx';
import { Classes } from './Classes.tsx';
import { Colours } from './Colours.tsx';
import styles from './ComponentsPage.module.css';
import { Fields } from './Fields.tsx';
import { Lists } from './Lists.tsx';
import { News } from './News.tsx';
import { Overlays } from './Overlays.tsx';
import { Words } from './Words.tsx';

const SIZES = [
  { value: 'compact', label: 'Working pages' },
  { value: 'full', label: 'Families' },
  { value: 'projection', label: 'Projector' },
] as const;

/** Every component in its states; for developers only. */
export function ComponentsPage() {
  const [size, setSize] = useState<(typeof SIZES)[number]['value']>('compact');
  // The two attributes exclude each other: 'compact' sets data-compact and removes the theme,
  // 'projection' does the reverse, and 'full' leaves neither. Each call settles both, so the
  // result doesn't depend on the size chosen before.
  const show = (next: typeof size) => {
    const root = document.documentElement;
    root.toggleAttribute('data-compact', next === 'compact');
    if (next === 'projection') root.dataset['theme'] = next;
    else delete root.dataset['theme'];
    setSize(next);
  };
  return (
    <main class={`page ${styles.main}`}>
      <div class="row">
        <img src={logo} alt="" width={44} height={44} />
        <div class={styles.grow}>
          <PageHeader title="Components" lede="What the screens are made of." />
        </div>
        <RadioGroup segments label="Size" labelHidden value={size} onValue={show} options={SIZES} />
      </div>
      <Lists />
      <Classes />
      <Actions />
      <Fields />
      <News />
      <Overlays />
      <Words />
      <Colours />
    </main>
  );
}
