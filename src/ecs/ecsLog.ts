/** Where errors of systems and listeners go. The game replaces `error` with its own error capture. */
export const ecsLog = {
  error(error: unknown): void {
    console.error(error);
  },
};
