import { sleep } from '../../base/sleep.ts';
import { isInUse } from './when-idle.ts';
import { windowChannel } from './window-channel.ts';

/** An old laptop may be drawing a page there. */
const ANSWER_WITHIN_MS = 5000;
const ASK_AGAIN_MS = 500;

const { post, listen } = windowChannel('quorvel-in-use', data =>
  data === 'asked' || data === 'in use' ? data : null,
);

/** Tells every window that asks when this one is in use; gives the function that stops it. */
export function answerOtherWindows(): () => void {
  return listen(message => {
    // The planner's small picture of the big screen is a window of its own, too.
    const isPicture = window.parent !== window;
    if (message === 'asked' && !isPicture && isInUse()) post('in use');
  });
}

/** Whether any other window of the application is in use; a closed one never answers. */
export async function isAnotherInUse(): Promise<boolean> {
  let answered = false;
  const stop = listen(message => {
    answered ||= message === 'in use';
  });
  // Again and again: the big screen may be opened meanwhile.
  for (let waited = 0; waited < ANSWER_WITHIN_MS && !answered; waited += ASK_AGAIN_MS) {
    post('asked');
    await sleep(ASK_AGAIN_MS);
  }
  stop();
  return answered;
}
