import { Service } from '@angular/core';

/** It has no members: the distances are a constant, `RaceDistanceTable`. */
@Service()
export class RaceDistanceService {}
