import { Component } from '@angular/core';

/** The page at the settings pages' common parent address. Nothing links to it. */
@Component({ selector: 'app-user-profile', template: '<p lang="en">user-profile works!</p>' })
export class UserProfileComponent {}
