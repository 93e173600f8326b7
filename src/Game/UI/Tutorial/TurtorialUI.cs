namespace Varno.Game;

/// <summary>Shows the player around.</summary>
public static class TurtorialUI
{
    public static bool IsTutorialing() => Later.Call<bool>();
    public static void CheckTurtorialTriggerName(string name) => Later.Call();
    public static void CheckTurtorialLastUI() => Later.Call();
}
