export interface Home {
  city: string;
  region: string;
  countryCode: string;
  latitude: number;
  longitude: number;
  elevationMeters: number;
}
