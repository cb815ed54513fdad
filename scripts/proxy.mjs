import { SERVICE_PATH } from '../src/app/core/http/service-path.ts';

const target = `http://127.0.0.1:${process.env.KORVID_PORT ?? 4201}`;

export default { [SERVICE_PATH.source]: { target } };
