import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { send, toRequest } from '../local/http.ts';

interface ProviderRequest {
  path: string;
  authorization: string | null;
  body: unknown;
}

export interface ImitatedProvider {
  url: string;
  requests: ProviderRequest[];
  /** Sets the response to all later requests. */
  answerWith(answer: () => Response | Promise<Response>): void;
  close(): void;
}

/** Imitates the AI provider on loopback. */
export async function startImitatedProvider(): Promise<ImitatedProvider> {
  const requests: ProviderRequest[] = [];
  let answer: () => Response | Promise<Response> = () => new Response(null, { status: 500 });

  const server = createServer(async (req, res) => {
    const request = await toRequest(req);
    const authorization = request.headers.get('authorization');
    requests.push({ path: req.url ?? '', authorization, body: await request.json() });
    send(await answer(), res);
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    requests,
    answerWith(next) {
      answer = next;
    },
    close() {
      server.closeAllConnections();
      server.close();
    },
  };
}

/** A complete answer. A string is sent unchanged, anything else as JSON. */
export function completion(answer: unknown): Response {
  const content = typeof answer === 'string' ? answer : JSON.stringify(answer);
  return Response.json({ choices: [{ message: { role: 'assistant', content } }] });
}

/** A streamed answer, which the test writes piece by piece. */
export function streamedCompletion() {
  const { readable, writable } = new TransformStream<Uint8Array>();
  const writer = writable.getWriter();
  const line = (data: string) => writer.write(new TextEncoder().encode(`data: ${data}\n\n`));
  const write = (content: string) =>
    void line(JSON.stringify({ choices: [{ delta: { content } }] }));
  write('');

  return {
    response: new Response(readable, { headers: { 'content-type': 'text/event-stream' } }),
    write,
    finish: () => void line('[DONE]').then(() => writer.close()),
    cut: () => void writer.abort(new Error('Cut for a test')),
  };
}
