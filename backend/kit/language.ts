import type { FastifyRequest } from 'fastify';
import type { LanguageCode } from '#core/profile/profile.records';

/** The language in which a request wants its texts. */
export const languageOf = ({ headers }: FastifyRequest): LanguageCode =>
  (['es', 'de'] as const).find((code) => code === headers['x-desired-language']) ?? 'en';
