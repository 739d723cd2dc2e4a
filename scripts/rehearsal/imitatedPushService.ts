// Loaded into Deno before a function, to answer in place of the push service. It replaces `fetch`,
// because functions send messages only to known push services, never to a local server.
const realFetch = fetch;

globalThis.fetch = async (input, init) => {
  if (!String(input).startsWith('https://fcm.googleapis.com/')) return realFetch(input, init);
  const headers = new Headers(init?.headers);
  const isSealed = headers.has('authorization') && headers.has('content-encoding');
  return new Response(null, { status: isSealed ? 201 : 400 });
};

export {};
