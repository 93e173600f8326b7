namespace Varno.Game;

/// <summary>Finds out where the player is.</summary>
public sealed class LocateManager : SceneSingleton<LocateManager>
{
    public enum LocaleTarget { BelongAccountRegion, BelongPVPRegion }

    /// <summary>Calls back with the <see cref="AREA_TABLE"/> row of the player's area.</summary>
    public void FindLocate(CallbackObj? callback, LocaleTarget target) => Later.Call();
}
