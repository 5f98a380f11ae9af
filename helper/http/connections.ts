import type { Server, Socket } from 'node:net';
import { isLaptopPeer, peerOf } from '../network.ts';

/** A browser opens six, and a socket for the remote. */
const MAX_CONNECTIONS_A_PHONE = 24;

/** Keeps one device from using up the helper's connections. Gives the function that stops the server. */
export function trackConnections(server: Server): () => Promise<void> {
  const peers = new Map<Socket, string>();
  server.on('connection', socket => {
    const peer = peerOf(socket);
    const held = [...peers.values()].filter(other => other === peer).length;
    if (held >= MAX_CONNECTIONS_A_PHONE && !isLaptopPeer(peer)) {
      socket.destroy();
      return;
    }
    peers.set(socket, peer);
    socket.on('close', () => peers.delete(socket));
  });
  return () =>
    new Promise(resolve => {
      server.close(() => resolve());
      for (const socket of peers.keys()) socket.destroy();
    });
}
