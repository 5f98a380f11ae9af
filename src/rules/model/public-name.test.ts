/*
 * Checks what is left of a typed name once levels and remarks are cut, and that the first name
 * agrees with it. Beside the remarks stand names that look like remarks and must come through
 * unchanged.
 */
import { expect, test } from 'vitest';
import { firstNameOf } from './first-name.ts';
import { publicNameOf } from './public-name.ts';

test.each([
  ['Chidi F1 (L0, slow)', 'Chidi'],
  ['Chidi Okafor, L2', 'Chidi Okafor'],
  ['Chidi level 2', 'Chidi'],
  ['F1 - Chidi', 'Chidi'],
  ['Chidi(F1)', 'Chidi'],
  ['Chidi (the small one) Eze', 'Chidi Eze'],
  ['Chidi - slow', 'Chidi'],
  ['Chidi N. – weak reader', 'Chidi N.'],
  ['Chidi: Needs help', 'Chidi'],
  // A phone begins each word of a name with a capital.
  ['Chidi Slow Reader', 'Chidi'],
  ['Chidi, Needs Help', 'Chidi'],
  ['Chidi is very slow', 'Chidi'],
  ['Chidi Okafor, weak in sounds', 'Chidi Okafor'],
  ['Chidi cannot read yet', 'Chidi'],
  ['Chidi Okafor, lives far away', 'Chidi Okafor'],
  ['Chidi *needs help*', 'Chidi'],
  ['Chidi repeats class 2', 'Chidi'],
  ['Chidi, asthma', 'Chidi'],
  ['Chidi a repeater', 'Chidi'],
  ['Chidi cant read', 'Chidi'],
  ['God is good Okafor', 'God is good Okafor'],
  ['OKAFOR - Chidi', 'OKAFOR - Chidi'],
  ['Chidi Int.', 'Chidi'],
  ['Ọnyedịkachukwu Nwa-Eze O.', 'Ọnyedịkachukwu Nwa-Eze O.'],
  ['Advance', 'Advance'],
])('"%s" is "%s" for everybody', (display_name, name) => {
  expect(publicNameOf({ display_name })).toBe(name);
  // The first name is taken from the text as typed, so "F1 - Chidi" must give "Chidi" and not
  // "F1".
  expect(firstNameOf({ display_name })).toBe(name.split(' ')[0]);
});

test.each(['Bello, Ade', 'Bello, ade', 'Bello, ade musa'])(
  '%s, as in a school register, is no remark',
  name => {
    // One word before the comma keeps the whole name; "Chidi Okafor, lives far away" has two there
    // and is cut.
    expect(publicNameOf({ display_name: name })).toBe(name);
    // The comma must go too: splitting at the space, as above, would leave "Bello,".
    expect(firstNameOf({ display_name: name })).toBe('Bello');
  },
);
