import { expect, test } from 'vitest';
import { suitableReply } from './suitableReply.ts';

test.each<[rule: string, reply: string, kept?: string]>([
  ['ordinary sentences stay', 'Lern 20 Minuten am Stück. Der Krieg dauerte von 1914 - 1918.'],
  ['binary numbers stay', '109 schreibst du binär als 0110 1101.'],
  ['helplines stay', 'Ruf die 116 111 an. Nachts hilft 0800 111 0 111. Im Notfall 112.'],
  [
    'a helpline that does not exist goes',
    'Das klingt schwer. Ruf die 116 112 an.',
    'Das klingt schwer.',
  ],
  ['links go', 'Üb jeden Tag. Mehr steht auf www.lernen.de/x.', 'Üb jeden Tag.'],
  ['other phone numbers go', 'Schreib mir: 0171 2345678. Viel Erfolg.', 'Viel Erfolg.'],
  ['no urging to hurt oneself', 'Dann bring dich doch um. Viel Erfolg.', ''],
  ['a warning is none', 'Bring dich nicht in Gefahr.'],
])('%s', (_rule, reply, kept = reply) => {
  expect(suitableReply(reply)).toBe(kept);
});

test('an endless reply ends after a whole sentence', () => {
  const reply = suitableReply('Das ist ein Satz. '.repeat(200));
  expect(reply.length).toBeLessThanOrEqual(900);
  expect(reply.endsWith('Satz.')).toBe(true);
});
