import type { Bike } from '#core/profile/profile.records';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { athleteOf, updateProfile } from './members.ts';

const BIKES = '/athletesvcs/athlete/:athleteId/bikes';
const LARGEST_RECORD = 10_000;

/** One bike at most is the primary one for a purpose. */
function makeWayFor(saved: Bike, other: Bike): Bike {
  return {
    ...other,
    ...(saved.defaultRacingBike && { defaultRacingBike: false }),
    ...(saved.defaultTrainingBike && { defaultTrainingBike: false, bikeActive: false }),
  };
}

export function bikeRoutes(router: Router, { store }: Context): void {
  const bikesOf = (athleteId: number) => athleteOf(store, athleteId).profile.bikes ?? [];
  const bikeOf = (athleteId: number, id: number) =>
    bikesOf(athleteId).find((bike) => bike.id === id) ?? refuse('This bike does not exist.', 404);

  function save(athleteId: number, saved: Bike): Bike {
    const bikes = bikesOf(athleteId).map((bike) => (bike.id === saved.id ? saved : makeWayFor(saved, bike)));
    updateProfile(store, athleteId, { bikes: bikes.includes(saved) ? bikes : [...bikes, saved] });
    return saved;
  }

  // The bike's parts and coefficients are kept as the editor sends them.
  router.athlete('POST', BIKES, ({ caller, body }) => {
    const storedId = optional(numberIn, body, 'id');
    const sent = { active: true, ...(storedId !== undefined && bikeOf(caller.id, storedId)), ...body };
    if (JSON.stringify(sent).length > LARGEST_RECORD) refuse('This is too much to keep about one bike.');
    const id = storedId ?? store.nextId('bikes');
    const bikeName = textIn(body, 'bikeName');
    if (bikesOf(caller.id).some((bike) => bike.id !== id && bike.bikeName === bikeName)) {
      refuse('You already have a bike of this name.', 409);
    }
    return save(caller.id, {
      ...sent,
      id,
      bikeId: id,
      memberId: caller.id,
      bikeName,
      bikeActive: !!sent.defaultTrainingBike,
    });
  });

  router.athlete('POST', `${BIKES}/:bikeId/activate`, ({ caller, params, query }) => {
    const active = choiceIn(query, 'active', ['true', 'false']) === 'true';
    return save(caller.id, { ...bikeOf(caller.id, numberIn(params, 'bikeId')), active });
  });

  router.athlete('DELETE', `${BIKES}/:bikeId`, ({ caller, params }) => {
    const { id } = bikeOf(caller.id, numberIn(params, 'bikeId'));
    updateProfile(store, caller.id, { bikes: bikesOf(caller.id).filter((bike) => bike.id !== id) });
    return 'The bike has been deleted.';
  });
}
