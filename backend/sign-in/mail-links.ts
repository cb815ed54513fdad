import { randomBytes } from 'node:crypto';
import { type Account, accountOf } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import type { Store, Table } from '../kit/store.ts';
import { digestOf } from './tokens.ts';

const LIFETIME_HOURS = { 'confirm-email': 7 * 24, 'new-password': 1 };
type Purpose = keyof typeof LIFETIME_HOURS;

interface MailLink {
  digest: string;
  purpose: Purpose;
  memberId: number;
  sentTo: string;
  expires: number;
}

const links: Table<MailLink> = { name: 'mail-links', id: (link) => link.digest, owner: (link) => link.memberId };

/**
 * Creates the token for a link in a mail. Earlier links stay valid. Otherwise, anybody could make a member's link
 * invalid by requesting another mail.
 */
export function issueLinkToken({ store, now }: Context, { id, email }: Account, purpose: Purpose): string {
  const token = randomBytes(32).toString('base64url');
  const expires = now().getTime() + LIFETIME_HOURS[purpose] * 3_600_000;
  store.put(links, { digest: digestOf(token), purpose, memberId: id, sentTo: email, expires });
  return token;
}

/** Returns the account for a link's token. A link is only valid while the member has the address it was sent to. */
export function accountByLinkToken({ store, now }: Context, token: unknown, purpose: Purpose): Account | undefined {
  const link = store.get(links, digestOf(String(token)));
  if (link?.purpose !== purpose || link.expires < now().getTime()) return undefined;
  const account = accountOf(store, link.memberId);
  return account.email === link.sentTo ? account : undefined;
}

export function revokeLinks(store: Store, memberId: number, purpose: Purpose): void {
  for (const link of store.ownedBy(links, memberId)) if (link.purpose === purpose) store.remove(links, link.digest);
}
