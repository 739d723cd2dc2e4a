import { type SignedIn, signedIn } from '#/data/services/signedInService.ts';

export class FeedNeedsAccountError extends Error {
  constructor() {
    super('Der Social-Feed braucht einen Cloud-Account. Logge dich erst an.');
  }
}

export async function requireFeedAccount(): Promise<SignedIn> {
  const account = await signedIn();
  if (!account) throw new FeedNeedsAccountError();
  return account;
}
