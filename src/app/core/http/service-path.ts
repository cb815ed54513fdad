/** Matches the paths of the back end's services. All other paths are the application's own. */
export const SERVICE_PATH = /^\/(athletesvcs|dipsvc|geneticsvcs|analyticsSvc|vantrix|korvidSvcs|data)\//;
