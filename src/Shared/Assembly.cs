/*
 * Declares an empty static class, visible only inside its assembly.
 */
namespace Varno.Shared;

internal static class Assembly;
