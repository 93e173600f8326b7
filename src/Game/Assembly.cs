namespace Varno.Game;

internal static class Assembly;
