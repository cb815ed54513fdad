const target = `http://127.0.0.1:${process.env.KORVID_PORT ?? 4201}`;

export default { '^/(athletesvcs|dipsvc|geneticsvcs|analyticsSvc|vantrix|korvidSvcs|data)/': { target } };
