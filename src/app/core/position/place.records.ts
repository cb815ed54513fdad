export interface LatLng {
  lat: number;
  lng: number;
}

export interface AddressComponent {
  long_name: string;
  short_name: string;
  /** What the component is, such as "locality" for a town, "administrative_area_level_1" for a state, or "country". */
  types: string[];
}

/** A place as the maps service describes it, as plain data. */
export interface Place {
  place_id: string;
  formatted_address: string;
  address_components: AddressComponent[];
  geometry: { location: LatLng };
  types: string[];
}

export interface PlacePrediction {
  place_id: string;
  description: string;
  structured_formatting?: { main_text: string; secondary_text?: string };
}

export interface PredictionRequest {
  input: string;
  componentRestrictions?: { country: string[] };
  /** Places within `radius` metres of this point are preferred. */
  location?: LatLng;
  radius?: number;
  types?: string[];
}
