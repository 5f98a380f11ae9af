/*
 * Draws one alert for each entry in saveFailures, and redraws as that list changes. The text
 * serves as the key, so two entries need different texts.
 */
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { session } from '../session/session.ts';
import { saveFailures } from './save-failures.ts';

export function SaveFailureBanner() {
  // While the session is not unlocked the message still shows, but without the button to try
  // again.
  const isUnlocked = session.status === 'unlocked';
  return (
    <>
      {saveFailures.value.map(({ text, tryAgain }) => (
        <Alert
          key={text}
          tone="alert"
          data-testid="save-failure"
          actions={
            isUnlocked && (
              <Button size="small" onClick={tryAgain}>
                Try again
              </Button>
            )
          }
        >
          {text}
        </Alert>
      ))}
    </>
  );
}
