/*
 * Keeps the sync server and its token in the device record. Typed text is checked first and saved
 * only if it passes, and the caller gets the outcome of the check either way.
 */
import { isText } from '../../../base/fields.ts';
import {
  type CheckedCloudConfig,
  type CloudConfig,
  checkCloudConfig,
} from '../../../rules/sync/cloud/cloud-config.ts';
import { getStore } from '../../../store/store.ts';

export async function getCloudConfig(): Promise<CloudConfig | null> {
  const { cloud_server: server, cloud_token: token } = await getStore().getDevice();
  // One without the other counts as not set up.
  return isText(server) && isText(token) ? { server, token } : null;
}

export async function saveCloudConfig(
  serverText: string,
  tokenText: string,
): Promise<CheckedCloudConfig> {
  const checked = checkCloudConfig(serverText, tokenText);
  if (checked.ok) {
    const { server, token } = checked.config;
    await getStore().updateDevice({ cloud_server: server, cloud_token: token });
  }
  return checked;
}

/** Transfers that stopped part-way stay, and go on when the server is set up again. */
export async function clearCloudConfig(): Promise<void> {
  await getStore().updateDevice({ cloud_server: null, cloud_token: null });
}
