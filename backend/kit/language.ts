import type { FastifyRequest } from 'fastify';
import type { LanguageCode } from '#core/profile/profile.records';

/** Returns the language in which the client wants the answer's texts. */
export const languageOf = ({ headers }: FastifyRequest): LanguageCode =>
  (['es', 'de'] as const).find((code) => code === headers['x-desired-language']) ?? 'en';
