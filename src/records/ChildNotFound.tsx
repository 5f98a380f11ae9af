/*
 * Tells that a child is not on this device and offers the way back to the list of children.
 */
import { MessagePage } from '../shell/routing/MessagePage.tsx';

export const TO_THE_LIST = { path: '/students', label: 'Back to the list' };

export function ChildNotFound() {
  return (
    <MessagePage icon="students" title="Child not found" way={TO_THE_LIST}>
      This child is not on this device. They may have been deleted.
    </MessagePage>
  );
}
