import type { Routes } from '@angular/router';

export const DEVELOPMENT_ROUTES: Routes = [];
