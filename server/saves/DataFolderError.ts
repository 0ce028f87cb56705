/** The data folder can't be used. The message is one line for the user. */
export class DataFolderError extends Error {}

export const codeOf = (error: unknown): string => (error as NodeJS.ErrnoException).code ?? (error as Error).message;
