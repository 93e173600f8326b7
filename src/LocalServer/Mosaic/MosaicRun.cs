namespace Varno.LocalServer.Mosaic;

/// <summary>One player's way over a floor of the Mosaic, as it is kept.</summary>
public sealed class MosaicRun
{
    /// <summary>The kind of floor, and which of the floors of this kind: up to four players share one.</summary>
    public int Floor, Number;
    /// <summary>The corner in which the player began.</summary>
    public int Corner;
    /// <summary>The level by which the neighbours on the floor were chosen: whoever opens it decides.</summary>
    public int Level;
    /// <summary>When the floor is swept, in seconds since 1970.</summary>
    public int ResetTime;
    /// <summary>The player knows that the floor has been swept.</summary>
    public bool IsOver;
    /// <summary>The player has got what belongs to the last place there.</summary>
    public bool IsPaid;
    /// <summary>Steps come back with time, up to this many.</summary>
    public int StepLimit;
    public NetRecordGridPlayerInfo Info = new();
    public List<HeldTile> Held = [];
    // The newest of each log come first. Surprises with moves left still work.
    public List<NetRecordGridBattleLogInfo> Battles = [];
    public List<NetRecordGridAbilityLogInfo> Practice = [];
    public List<NetRecordGridRandomLogInfo> Surprises = [];

    public bool Has(NetCommonCoordinateInfo tile) => Info.FinishPositionList.Exists(t => t.X == tile.X && t.Y == tile.Y);
}

/// <summary>A guarded tile that a player has taken: whoever comes later must beat this value.</summary>
public sealed record HeldTile(int X, int Y, int Value, int Since);
