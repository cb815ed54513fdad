import type { Routes } from '@angular/router';

/** Pages for developers. The product builds replace this file with an empty table. */
export const DEVELOPMENT_ROUTES: Routes = [];
