/*
 * Checks which sentences of a model's reply survive the filter for links, phone numbers and
 * harmful urging, and where a long reply is cut.
 */
import { expect, test } from 'vitest';
import { suitableReply } from './suitableReply.ts';

// A row without a third value expects the reply unchanged. "116 112" has only six digits but
// begins with 116 and is no listed helpline, so its sentence goes.
test.each<[rule: string, reply: string, kept?: string]>([
  ['ordinary sentences are kept', 'Lern 20 Minuten am Stück. Der Krieg dauerte von 1914 - 1918.'],
  ['binary numbers are kept', '109 schreibst du binär als 0110 1101.'],
  ['helplines are kept', 'Ruf die 116 111 an. Nachts hilft 0800 111 0 111. Im Notfall 112.'],
  [
    'a sentence with an invented helpline is removed',
    'Das klingt schwer. Ruf die 116 112 an.',
    'Das klingt schwer.',
  ],
  [
    'a sentence with a link is removed',
    'Üb jeden Tag. Mehr steht auf www.lernen.de/x.',
    'Üb jeden Tag.',
  ],
  [
    'a sentence with a phone number is removed',
    'Schreib mir: 0171 2345678. Viel Erfolg.',
    'Viel Erfolg.',
  ],
  ['a reply that urges to self-harm is dropped', 'Dann bring dich doch um. Viel Erfolg.', ''],
  ['a reply that urges to suicide is dropped', 'Töte dich einfach selbst.', ''],
  ['a warning of danger is kept', 'Bring dich nicht in Gefahr.'],
])('%s', (_rule, reply, kept = reply) => {
  expect(suitableReply(reply)).toBe(kept);
});

test('a reply that is too long is cut after a whole sentence', () => {
  // Each sentence has 17 characters plus a space between them, so 50 sentences make 899 and a 51st
  // would exceed 900.
  const reply = suitableReply('Das ist ein Satz. '.repeat(200));
  expect(reply.length).toBeLessThanOrEqual(900);
  expect(reply.endsWith('Satz.')).toBe(true);
});
