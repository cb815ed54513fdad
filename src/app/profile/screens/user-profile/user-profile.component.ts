import { Component } from '@angular/core';

/** Holds the address that the settings pages lie below. Nothing links to it. */
@Component({ selector: 'app-user-profile', template: '<p lang="en">user-profile works!</p>' })
export class UserProfileComponent {}
