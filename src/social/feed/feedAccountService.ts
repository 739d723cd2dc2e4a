import { type SignedIn, signedIn } from '#/data/services/signedInService.ts';

export class FeedNeedsAccountError extends Error {
  constructor() {
    super('Dafür brauchst du ein Konto. Melde dich zuerst an.');
  }
}

export async function requireFeedAccount(): Promise<SignedIn> {
  const account = await signedIn();
  if (!account) throw new FeedNeedsAccountError();
  return account;
}
