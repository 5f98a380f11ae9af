/*
 * `listen` resolves once the server accepts connections; its address ends in a slash.
 */
import type { Server } from 'node:http';

export function serveFolder(folder: string): Server;
export function listen(server: Server, port: number): Promise<string>;
