/*
 * When `ok` is true and `server` null, the application already runs at that port.
 */
import type { Server } from 'node:http';

export type Started =
  | { readonly ok: true; readonly server: Server | null; readonly message: string }
  | { readonly ok: false; readonly server: null; readonly message: string };

export function startServer(folder: string, port: number): Promise<Started>;
