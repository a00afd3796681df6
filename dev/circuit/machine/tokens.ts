import type { Person } from '../town/people';

/**
 * Tokens of the preview's made-up people. They name their subject in plain sight, so that a sign-in
 * outlives a restart of the circuit; nothing but the preview takes them.
 */
const lifetime = 10 * 60_000;

export function accessToken(person: Person, now = Date.now()): string {
  return `preview.${encode(person.subject)}.${now + lifetime}`;
}

export function grant(person: Person, now: number) {
  return {
    subject: person.subject,
    accessToken: accessToken(person, now),
    refreshToken: `renew.${encode(person.subject)}`,
    expiresAt: now + lifetime,
  };
}

/** The subject behind an "Authorization" header, or null. */
export function bearer(header: string | undefined, now: number): string | null {
  const [, subject, end] = /^Bearer preview\.([\w-]+)\.(\d+)$/.exec(header ?? '') ?? [];
  return subject && Number(end) > now ? decode(subject) : null;
}

/** The subject behind a refresh token, or null. */
export function renewed(token: unknown): string | null {
  const [, subject] = /^renew\.([\w-]+)$/.exec(String(token)) ?? [];
  return subject ? decode(subject) : null;
}

function encode(subject: string): string {
  return Buffer.from(subject).toString('base64url');
}

function decode(text: string): string {
  return Buffer.from(text, 'base64url').toString();
}
