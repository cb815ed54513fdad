import { type Environment, SHARED } from './shared';

export const environment: Environment = { ...SHARED, platform: 'pwa' };
