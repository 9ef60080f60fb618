/** True in the build that goes into the phone app. Set by the build. */
declare const PHONE_BUILD: boolean;
