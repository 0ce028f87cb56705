/** Where the client interface is reached and how its requests are signed. */
export interface ClientApiSettings {
  /** Outside production, and in production while `prodUrl` is empty. */
  devUrl: string;
  prodUrl: string;
  /** The text that client and server share. Never log it. */
  salt: string;
}

const { VITE_CLIENT_API, VITE_CLIENT_API_HOST, VITE_CLIENT_SALT } = import.meta.env ?? {};

/**
 * From the environment in which the page is built; `npm start` sets it for the local server. No value of a real
 * server stands in the source.
 *
 * The reply names the server that then gets the player's credentials, so production always asks over https.
 */
export const clientApiSettings: ClientApiSettings = {
  devUrl: VITE_CLIENT_API ?? "http://127.0.0.1:9001/cli_api",
  prodUrl: VITE_CLIENT_API_HOST ? `https://${VITE_CLIENT_API_HOST}:6001/cli_api` : "",
  salt: VITE_CLIENT_SALT ?? "",
};
