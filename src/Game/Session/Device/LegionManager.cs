namespace Varno.Game;

/// <summary>The lights and motors in the back of some gaming phones. A desktop has neither, so the battle's calls end here.</summary>
public sealed class LegionManager : SceneSingleton<LegionManager>
{

    /// <summary>Flashes in a colour, or goes dark.</summary>
    public void callLight(int flashon, int color) { }

}
