import { environment } from '#environment';

export const IDENTITY_SUPPORT_LINK = `mailto:${environment.SUPPORT_EMAIL}?subject=${encodeURIComponent('Identity verification queries')}`;
