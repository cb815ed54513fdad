import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

/** Around the pages that have no frame. */
@Component({ selector: 'app-full-screen', imports: [RouterOutlet], template: '<main><router-outlet /></main>' })
export class FullScreenComponent {}
