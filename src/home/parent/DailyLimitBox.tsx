/*
 * Lets a parent choose the daily minutes and stores the choice at once, without a save button.
 */
import { useSignal } from '@preact/signals';
import { homeStore } from '../../data/home/home-store.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';

/**
 * Eleven choices, from 10 (i = 0) to 20 (i = 10).
 */
const LIMITS = Array.from({ length: 11 }, (_, i) => ({
  value: String(10 + i),
  label: `${10 + i} minutes`,
}));

export function DailyLimitBox({ cap }: { cap: number }) {
  // Null until the first save; from then on it wins over the `cap` that the page was loaded with.
  const saved = useSignal<number | null>(null);
  const { run, failure } = useAction();
  const save = (minutes: string) =>
    run('save', async () => {
      // Shows the number the store returns, not the one picked. If the store fails, the earlier
      // value stays.
      saved.value = await homeStore.setCap(Number(minutes));
    });
  return (
    <Card title="Daily limit">
      <SelectField
        label="Minutes a day before the rest screen"
        options={LIMITS}
        data-testid="home-cap"
        value={String(saved.value ?? cap)}
        onValue={save}
      />
      {failure && <Alert tone="alert">{failure}</Alert>}
      <Notice text={saved.value && !failure ? `Saved: ${saved.value} minutes a day.` : null} />
    </Card>
  );
}
