/*
 * Shown in place of a form that is not found, with a way back to the list.
 */
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { TO_THE_LIST } from '../ChildNotFound.tsx';

export function FormNotFound() {
  return (
    <MessagePage icon="students" title="Form not found" way={TO_THE_LIST}>
      This form is not on this device.
    </MessagePage>
  );
}
