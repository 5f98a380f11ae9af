// Stands at "localhost" once a club has begun at 127.0.0.1: without the server, the offline copy opens there.
// What follows "#" in the address goes along.
const LEAD_ON = '<!doctype html><script>location.hostname = "127.0.0.1"</script>';

self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('fetch', event => {
  if (event.request.mode !== 'navigate') return;
  const leadOn = () => new Response(LEAD_ON, { headers: { 'Content-Type': 'text/html' } });
  event.respondWith(fetch(event.request).catch(leadOn));
});
