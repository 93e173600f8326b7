/*
 * An empty static class: it has no members and no instances.
 */
namespace Varno.LocalServer;

internal static class Assembly;
