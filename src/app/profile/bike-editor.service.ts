import { inject, Service } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of, type OperatorFunction, pipe } from 'rxjs';
import { isTrue } from '#core/flag';
import { ApiService, ONLY_READS } from '#core/http/api.service';
import type { Id } from '#core/ids';
import type { Bike, BikeCdaMatrix } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { BIKE_LISTS, type EquipmentField, recordOf } from './bike-tables';
import type { BikeCdaRequest, BikeLookupItem } from './bike.records';

/** An entry of an equipment list, as a dropdown takes it. */
export interface EquipmentChoice {
  value: Id;
  text: string;
  isDefault: boolean;
}

export type EquipmentLists = Partial<Record<EquipmentField, EquipmentChoice[]>>;

const ATHLETE = '/athletesvcs/athlete';

/** For one list of many, without which the others can still be used. */
export const emptyOnFailure = <Item>(): OperatorFunction<Item[] | null, Item[]> =>
  pipe(
    map((list) => (Array.isArray(list) ? list : [])),
    catchError((failure: unknown) => {
      console.error(failure);
      return of([]);
    }),
  );

/** Keeps nothing: every call is a request. */
@Service()
export class BikeEditorService {
  private readonly api = inject(ApiService);
  private readonly profiles = inject(UserProfileService);

  getList(field: EquipmentField): Observable<BikeLookupItem[] | null> {
    return this.api.request('GET', `${ATHLETE}/${BIKE_LISTS[field].path}`);
  }

  /** Asks for all at once, and delivers when all have settled. One that fails counts as empty. */
  getLists(fields: readonly EquipmentField[]): Observable<EquipmentLists> {
    const choicesOf = (field: EquipmentField) =>
      this.getList(field).pipe(
        emptyOnFailure(),
        map((items) => items.map((item) => choiceOf(item, field))),
      );
    return forkJoin(recordOf(fields, choicesOf));
  }

  getBikes(athleteId: number): Observable<Bike[] | null> {
    return this.api.request('GET', `${ATHLETE}/${athleteId}/bikes`);
  }

  calculateCda(athleteId: number, request: BikeCdaRequest): Observable<BikeCdaMatrix> {
    return this.api.confirmed('POST', `${ATHLETE}/${athleteId}/compute-bike-cda`, request, ONLY_READS);
  }

  toggleActiveStatus(athleteId: number, bikeId: number, active: boolean): Observable<unknown> {
    return this.profiles.toggleBikeActiveStatus(athleteId, bikeId, active);
  }
}

function choiceOf(item: BikeLookupItem, field: EquipmentField): EquipmentChoice {
  return { value: item.id, text: String(item[BIKE_LISTS[field].nameField] ?? ''), isDefault: isTrue(item.default) };
}
