/** The paths of the back end's services. All others are the application's own. */
export const SERVICE_PATH = /^\/(athletesvcs|dipsvc|geneticsvcs|analyticsSvc|vantrix|korvidSvcs|data)\//;
