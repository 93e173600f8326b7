namespace Varno.Battle;

/// <summary>The count before heroes come in.</summary>
internal static class ReadyGo
{
    public static void Play(Action? ended) => ended?.Invoke();
}
