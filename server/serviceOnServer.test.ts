/*
 * Repeats the service's tests against a database server if one is found, stubbing its address in
 * the environment before importing them.
 */
import { afterAll, test, vi } from 'vitest';
import { LibsqlServer } from '../tools/headless/LibsqlServer';

const server = await LibsqlServer.find();
await server?.start();
afterAll(() => server?.stop());

vi.stubEnv('TEST_SERVER', server?.url);
if (server) await import('./service.test');
else test.skip('the service on a database server');
