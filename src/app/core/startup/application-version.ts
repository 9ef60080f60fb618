/** The built-in version, which the server and the side menu are told. */
export const ApplicationVersion = '3.9.0';
