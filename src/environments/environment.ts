import { type Environment, SHARED } from './shared';

/** For development and tests. The two product builds put their own record in its place. */
export const environment: Environment = { ...SHARED, platform: 'pwa', production: false, isProduction: false };
