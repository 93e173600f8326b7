namespace Varno.Screens;

internal static class Assembly;
