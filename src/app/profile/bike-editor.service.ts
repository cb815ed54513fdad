import { inject, Service } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of, type OperatorFunction, pipe } from 'rxjs';
import { isTrue } from '#core/flag';
import { ApiService, ONLY_READS } from '#core/http/api.service';
import type { Id } from '#core/ids';
import type { Bike, BikeCdaMatrix } from '#core/profile/profile.records';
import { UserProfileService } from '#core/profile/user-profile.service';
import { BIKE_LISTS, type EquipmentField, recordOf } from './bike-tables';
import type { BikeCdaRequest, BikeLookupItem } from './bike.records';

/** An entry of an equipment list, in the form that a dropdown needs. */
export interface EquipmentChoice {
  value: Id;
  text: string;
  isDefault: boolean;
}

export type EquipmentLists = Partial<Record<EquipmentField, EquipmentChoice[]>>;

const ATHLETE = '/athletesvcs/athlete';

/** Emits an empty list if the list is missing or couldn't be read, so that other lists can still be used. */
export const emptyOnFailure = <Item>(): OperatorFunction<Item[] | null, Item[]> =>
  pipe(
    map((list) => (Array.isArray(list) ? list : [])),
    catchError((failure: unknown) => {
      console.error(failure);
      return of([]);
    }),
  );

/** Sends requests about bikes and their equipment. The answers aren't cached. */
@Service()
export class BikeEditorService {
  private readonly api = inject(ApiService);
  private readonly profiles = inject(UserProfileService);

  getList(field: EquipmentField): Observable<BikeLookupItem[] | null> {
    return this.api.request('GET', `${ATHLETE}/${BIKE_LISTS[field].path}`);
  }

  /** Requests all lists at once, and emits them when all have been answered. A list that couldn't be read is empty. */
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
