/** What the service tells a player as he arrives. */
export interface Session {
  uid: string;
  switches: Record<string, string | number | boolean>;
  isWhiteUser: boolean;
}
