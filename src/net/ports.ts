/** Port of the service above this layer that ends the session and returns to the login. */
export abstract class Relogin {
  abstract relogin(reason: string): void;
}
