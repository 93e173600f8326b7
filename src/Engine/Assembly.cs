namespace Varno.Engine;

internal static class Assembly;
