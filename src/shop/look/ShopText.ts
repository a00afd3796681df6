/** The shop's text is the app's own, under the name that its screens use. */
export { Text as ShopText } from '#/ui/kit';
