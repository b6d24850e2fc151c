/*
 * Starts the local server from the environment's settings and tells where it is open, or why it
 * could not start.
 */
import { startLocalWorld } from './server';

/**
 * An empty PORT also falls back to 5180.
 */
const port = Number(process.env.PORT || 5180);
const services = process.env.ORVEX_SERVICES;

try {
  await startLocalWorld({ port, dist: 'dist', services });
  console.log(`Orvex is open at http://localhost:${port}/`);
  if (services) {
    console.log(
      `Services: ${services}. To be signed in there, add ?host=none&zolt.sessionid=<your session>.`,
    );
  }
} catch (error) {
  const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(
    isTaken ? `Port ${port} is taken; choose another one with PORT=${port + 1} npm start.` : error,
  );
  // Sets the code without ending the process at once.
  process.exitCode = 1;
}
