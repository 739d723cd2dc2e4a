// Loaded into Deno before a function. Messages go to known push services only, so no server on
// loopback could stand in for one.
const realFetch = fetch;

globalThis.fetch = async (input, init) => {
  if (!String(input).startsWith('https://fcm.googleapis.com/')) return realFetch(input, init);
  const headers = new Headers(init?.headers);
  const isSealed = headers.has('authorization') && headers.has('content-encoding');
  return new Response(null, { status: isSealed ? 201 : 400 });
};

export {};
