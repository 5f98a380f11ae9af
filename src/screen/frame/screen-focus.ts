import { preference } from '../../shell/preference.ts';

const screenFocus = preference('qv.screen.focus', text => text === '1');

/** Whether the last big screen was left in focus mode. */
export const readScreenFocus = (): boolean => screenFocus.read();

export const saveScreenFocus = (isOn: boolean): void => screenFocus.write(isOn ? '1' : '0');
