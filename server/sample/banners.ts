/*
 * Supplies three notices that between them try the ways a banner can arrive: type names in
 * differing case, harmless markup, markup with scripts, and a link without a scheme.
 */
import type { NotificationBanner } from '../../src/common/notifications/notification-banner.service';

export function sampleBanners(): NotificationBanner[] {
  // The list is built anew on each call, so changing one result leaves the next untouched.
  return [
    {
      id: '71',
      type: 'IMPORTANT',
      title: 'Recall: smoked mackerel pâté',
      body: '<p>Take batches <b>L2207</b> and <b>L2208</b> off sale and keep them for collection.</p>',
    },
    {
      id: '72',
      type: 'Warning',
      title: 'Card terminals restart tonight',
      // Sent through a partner's system, whose markup must not run here.
      body:
        '<p onclick="document.title=\'changed\'">Expect two minutes without cards after 23:30.</p>' +
        "<script>document.title='changed'</script>",
    },
    {
      id: '73',
      type: 'info',
      title: 'New allergen chart',
      body: 'The chart for the summer menu is out: <a href="www.harbour.test/allergens">open the chart</a>.',
    },
  ];
}
