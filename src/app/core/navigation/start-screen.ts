/** Where a person begins; without a role count nobody is signed in. */
export function startScreenFor(userRoles: number | undefined): string {
  if (userRoles === undefined) return 'signin';
  return userRoles === 0 ? 'staffportal.home' : 'tab.home';
}
