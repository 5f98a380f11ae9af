import { InboxPoller } from '../../data/sync/phones/inbox-poller.ts';
import { setPhonePacks } from '../../shell/background/phones-banner.ts';

/** One for the whole window: the banner, the import page and the automatic merge see the same list. */
const poller = new InboxPoller(setPhonePacks);

export const startPhonePolling = () => poller.start();
export const checkNow = () => poller.checkNow();
export const foundHelper = () => poller.base;
export const fetchPack = (id: string) => poller.fetchPack(id);
export const deletePack = (id: string) => poller.deletePack(id);
