import type { Bike } from '#core/profile/profile.records';
import { BIKE_LISTS, EQUIPMENT_FIELDS } from '#profile/bike-tables';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, numberIn, optional } from '../kit/fields.ts';
import { languageOf } from '../kit/language.ts';
import type { Router } from '../kit/router.ts';
import { lookupList } from './bike-catalogue.ts';
import { dragMatrixOf } from './bike-drag.ts';
import { dragIn, editedBikeIn, equipmentIn } from './bike-fields.ts';
import { athleteOf, updateProfile } from './members.ts';

const ATHLETE = '/athletesvcs/athlete';
const BIKES = `${ATHLETE}/:athleteId/bikes`;
const MOST_BIKES = 30;

const NAME_TAKEN = {
  en: 'You already have a bike of this name.',
  es: 'Ya tienes una bicicleta con este nombre.',
  de: 'Du hast schon ein Rad mit diesem Namen.',
};

const isPrimary = (bike: Bike) => !!(bike.defaultRacingBike || bike.defaultTrainingBike);

/**
 * Returns `other` without the "primary bike" marks that `saved` has. An athlete has at most one primary bike for
 * racing, and one for training.
 */
function makeWayFor(saved: Bike, other: Bike): Bike {
  return {
    ...other,
    ...(saved.defaultRacingBike && { defaultRacingBike: false }),
    ...(saved.defaultTrainingBike && { defaultTrainingBike: false, bikeActive: false }),
  };
}

export function bikeRoutes(router: Router, context: Context): void {
  const { store } = context;
  const bikesOf = (athleteId: number) => athleteOf(store, athleteId).profile.bikes ?? [];
  const bikeOf = (athleteId: number, id: number) =>
    bikesOf(athleteId).find((bike) => bike.id === id) ?? refuse('This bike does not exist.', 404);

  function save(athleteId: number, saved: Bike): Bike {
    const bikes = bikesOf(athleteId).map((bike) => (bike.id === saved.id ? saved : makeWayFor(saved, bike)));
    updateProfile(store, athleteId, { bikes: bikes.includes(saved) ? bikes : [...bikes, saved] });
    return saved;
  }

  for (const field of EQUIPMENT_FIELDS) {
    router.member('GET', `${ATHLETE}/${BIKE_LISTS[field].path}`, () => lookupList(field));
  }

  router.athlete('POST', `${ATHLETE}/:athleteId/compute-bike-cda`, ({ caller, body }) =>
    dragMatrixOf(athleteOf(store, caller.id), equipmentIn(body), optional(dragIn, body, 'cda')),
  );

  router.athlete('GET', BIKES, ({ caller }) => bikesOf(caller.id));

  router.athlete('POST', BIKES, ({ caller, body, request }) => {
    const storedId = optional(numberIn, body, 'id');
    const stored = storedId === undefined ? undefined : bikeOf(caller.id, storedId);
    if (stored?.legacy) refuse('A legacy bike cannot be edited.');
    const edited = editedBikeIn(body, athleteOf(store, caller.id).profile.measurementSystem, lastDayBegun(context));

    const others = bikesOf(caller.id).filter((bike) => bike.id !== storedId);
    if (others.length >= MOST_BIKES) refuse(`You can keep ${MOST_BIKES} bikes at most.`);
    if (others.some((bike) => bike.bikeName === edited.bikeName)) refuse(NAME_TAKEN[languageOf(request)], 409);

    const id = storedId ?? store.nextId('bikes');
    return save(caller.id, {
      ...stored,
      ...edited,
      id,
      bikeId: id,
      memberId: caller.id,
      active: isPrimary(edited) || stored?.active !== false,
      bikeActive: edited.defaultTrainingBike,
    });
  });

  router.athlete('POST', `${BIKES}/:bikeId/activate`, ({ caller, params, query }) => {
    const active = choiceIn(query, 'active', ['true', 'false']) === 'true';
    const bike = bikeOf(caller.id, numberIn(params, 'bikeId'));
    if (!active && isPrimary(bike))
      refuse('A primary bike stays active. Please make another bike the primary one first.');
    return save(caller.id, { ...bike, active });
  });

  router.athlete('DELETE', `${BIKES}/:bikeId`, ({ caller, params }) => {
    const { id } = bikeOf(caller.id, numberIn(params, 'bikeId'));
    updateProfile(store, caller.id, { bikes: bikesOf(caller.id).filter((bike) => bike.id !== id) });
    return 'The bike has been deleted.';
  });
}
