import { updateProfile } from '../account/members.ts';
import { MARTA } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { randomFor } from '../kit/random.ts';
import { GENES } from './genetics/catalogue.ts';
import { genomes } from './genetics/genomes.ts';
import { saveAnswers } from './swim-form/swim-forms.ts';

export function seedDiagnostics(context: Context): void {
  const random = randomFor('genes');
  // One marker is missing, as no genetic test reads them all.
  const read = GENES.filter(({ symbol }) => symbol !== 'KDR');
  const effectAlleles = Object.fromEntries(read.map(({ marker }) => [marker, Math.floor(random() * 3)]));
  context.store.put(genomes, { athleteId: MARTA.id, effectAlleles });

  updateProfile(context.store, MARTA.id, { armSpan: 175 });
  saveAnswers(context, MARTA.id, {
    swamInSwimTeam: 'false',
    swim400MetersWithoutStopping: 'true',
    outOfBreath: 'false',
    openWaterSwim: 'true',
    swimSlowWithPullBuoy: 'false',
    breathBothSides: 'true',
    swimMindSet: 'confident',
    drivenRating: '8',
    threeStrokesProficient: '7',
    armsHitLanes: 'false',
    strokeRateActual: '1.9',
  });
}
