import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { SMTPServer } from 'smtp-server';

export interface ReceivedMail {
  receivers: string[];
  /** Headers and body as they came, without the line breaks that the encoding added. */
  source: string;
}

/** Accepts mails on loopback with any sign-in. `url` is a value for `SMTP_URL`. */
export async function startImitatedMailServer() {
  const mails: ReceivedMail[] = [];
  const server = new SMTPServer({
    disabledCommands: ['STARTTLS'],
    disableReverseLookup: true,
    onAuth: ({ username }, _session, done) => done(null, { user: username }),
    async onData(stream, { envelope }, done) {
      const source = (await text(stream)).replaceAll('=\r\n', '');
      mails.push({ receivers: envelope.rcptTo.map(({ address }) => address), source });
      done();
    },
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));

  const { port } = server.server.address() as AddressInfo;
  return { url: `smtp://user:password@127.0.0.1:${port}`, mails, close: () => server.close() };
}
