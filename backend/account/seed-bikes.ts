import type { Bike } from '#core/profile/profile.records';
import { EQUIPMENT_FIELDS, recordOf } from '#profile/bike-tables';
import type { Context } from '../kit/context.ts';
import { usualIdOf } from './bike-catalogue.ts';
import { dragMatrixOf } from './bike-drag.ts';
import { athleteOf, updateProfile } from './members.ts';
import { JONAS, LUCIA, MARTA, type Person, SAM, TOM } from './people.ts';

const FOR_TRAINING = { defaultTrainingBike: true, bikeActive: true };
const FOR_EVERYTHING = { ...FOR_TRAINING, defaultRacingBike: true };
const TIME_TRIAL = {
  bikeTypeId: 3,
  bikeHelmetId: 3,
  bikeStandardPositionId: 6,
  bikeClimbingPositionId: 3,
  bikeFrontWheelTypeId: 3,
  bikeRearWheelTypeId: 5,
  bikeComponentId: 3,
  bikeTireTypeId: 1,
  bikeTubeTypeId: 2,
};

/** The bikes of each owner, with weights in the owner's units. A `cda` is a drag area that the owner has entered. */
const GARAGES: [Person, Bike[]][] = [
  [
    MARTA,
    [
      { bikeName: 'Road bike', bikeMakeId: 1, bikeModel: 'Col 5', bikeWeight: 8.4, ...FOR_TRAINING },
      {
        bikeName: 'Time trial bike',
        bikeMakeId: 5,
        bikeWeight: 9.1,
        defaultRacingBike: true,
        cda: 0.228,
        ...TIME_TRIAL,
      },
      { bikeName: 'Winter bike', bikeTypeId: 4, bikeTireTypeId: 3, bikeWeight: 11.2, active: false },
      { bikeName: 'Steel frame', bikeComponentId: 1, bikeWeight: 10.8, legacy: true },
      { bikeName: 'Remote racing bike', bikeWeight: 8, remoteRacingBike: true },
    ],
  ],
  [TOM, [{ bikeName: 'Old faithful', bikeMakeId: 4, bikeWeight: 21.5, ...FOR_EVERYTHING }]],
  [LUCIA, [{ bikeName: 'La cabra', bikeMakeId: 7, bikeWeight: 8.6, ...TIME_TRIAL, ...FOR_EVERYTHING }]],
  [JONAS, [{ bikeName: 'Rennrad', bikeTypeId: 2, bikeMakeId: 2, bikeWeight: 7.9, ...FOR_EVERYTHING }]],
  [SAM, [{ bikeName: 'Gravel bike', bikeTypeId: 4, bikeTireTypeId: 4, bikeWeight: 22, ...FOR_EVERYTHING }]],
];

export function seedBikes({ store, today }: Context): void {
  const usualParts = recordOf(EQUIPMENT_FIELDS, usualIdOf);
  for (const [{ id: memberId }, garage] of GARAGES) {
    const bikes = garage.map((bike, index): Bike => {
      const id = store.nextId('bikes');
      const manualMatrix = dragMatrixOf(athleteOf(store, memberId), bike, Number(bike.cda));
      return {
        id,
        bikeId: id,
        memberId,
        nickName: bike.bikeName,
        bikeYear: Number(today(memberId).slice(0, 4)) - 2 * (index + 1),
        active: true,
        ...usualParts,
        ...bike,
        manuallyUpdated: !!bike.cda,
        manualMatrix,
        cda: manualMatrix.baseCda,
        crr: manualMatrix.crr,
      };
    });
    updateProfile(store, memberId, { bikes });
  }
}
