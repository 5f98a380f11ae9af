import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect } from 'preact/hooks';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { type CardForm, cardSets } from '../../../rules/assessment/cards/card-sets.ts';
import { router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { loadReadingFont } from '../../../ui/reading-font.ts';
import { CardPicker } from './CardPicker.tsx';
import { CardView } from './CardView.tsx';

const SETS = cardSets(
  placementBundle.ok ? placementBundle.bundle : null,
  skillCheckBank,
  waveBundle.ok ? waveBundle.bundle : null,
);

/** The assessment cards on a screen that faces the child, in place of printed ones. */
export function CardScreen() {
  const chosen = useSignal(SETS.find(({ kind }) => kind === router.query.get('kind')) ?? null);
  const form = useSignal<CardForm | null>(null);
  const wereCardsShown = useSignal(false);
  // While the adult still chooses, so that the first card need not wait.
  useEffect(() => void loadReadingFont(), []);
  // A child may hold the device by now, and every page but this one is for adults.
  useLayoutEffect(
    () => () => {
      if (wereCardsShown.peek() && session.status === 'unlocked') void session.lock();
    },
    [],
  );

  if (chosen.value && form.value?.cards.length) {
    return (
      <CardView
        kind={chosen.value.kind}
        form={form.value}
        onBack={() => {
          form.value = null;
        }}
      />
    );
  }
  return (
    <CardPicker
      sets={SETS}
      chosen={chosen.value}
      onSet={set => {
        chosen.value = set;
      }}
      onForm={picked => {
        form.value = picked;
        wereCardsShown.value = true;
      }}
    />
  );
}
