import { type Environment, SHARED } from './shared';

/** For development and tests. The two production builds replace this file with their own. */
export const environment: Environment = { ...SHARED, platform: 'pwa', production: false, isProduction: false };
