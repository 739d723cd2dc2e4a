// Loaded into Deno before a function. It replaces `fetch`, because functions send messages only to
// the addresses of known push services, and never to a server on loopback.
const realFetch = fetch;

globalThis.fetch = async (input, init) => {
  if (!String(input).startsWith('https://fcm.googleapis.com/')) return realFetch(input, init);
  const headers = new Headers(init?.headers);
  const isSealed = headers.has('authorization') && headers.has('content-encoding');
  return new Response(null, { status: isSealed ? 201 : 400 });
};

export {};
