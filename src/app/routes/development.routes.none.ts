import type { Page } from '#core/guards/guarded';

export const DEVELOPMENT_ROUTES: Page[] = [];
