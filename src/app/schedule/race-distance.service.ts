import { Service } from '@angular/core';

/** Has no members: the distances are a constant, `RaceDistanceTable`. */
@Service()
export class RaceDistanceService {}
