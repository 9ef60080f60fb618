/** What the phone knows of the Wi-Fi around it. */
export abstract class WifiInfo {
  abstract readonly present: boolean;
  abstract isEnabled(): Promise<boolean>;
  /** Phones name networks only to apps that may know where they are. */
  abstract askPermission(): Promise<void>;
  /** The name of the network that the phone is on; rejects when the phone does not tell. */
  abstract connectedNetwork(): Promise<string>;
  /** The names of the networks in reach; rejects where apps may not look for them. */
  abstract scan(): Promise<string[]>;
}
