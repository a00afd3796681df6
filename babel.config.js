/**
 * In the browser the page brings the app configuration along, where Expo would write it into the bundle:
 * so one built bundle serves under any settings.
 */
function configurationFromPage({ types }) {
  return {
    visitor: {
      MemberExpression(path) {
        if (!path.matchesPattern('process.env.APP_MANIFEST')) return;
        path.replaceWith(
          types.memberExpression(types.identifier('globalThis'), types.identifier('appConfig')),
        );
      },
    },
  };
}

module.exports = (api) => {
  api.cache(true);
  return { presets: ['babel-preset-expo'], plugins: [configurationFromPage] };
};
