namespace Varno.LocalServer;

/// <summary>What a player has told of itself.</summary>
internal sealed class PlayerRecord(string id)
{
    public readonly string Id = id;
    public CommunityLink? Link;
    public int Zone;
    /// <summary>A UserStatus, or the Unix time at which the player left.</summary>
    public int Online;
    public string Name = "";
    /// <summary>The summary that others see in lists.</summary>
    public string Hud = "";
    /// <summary>The full record as it was sent; null before the first upload.</summary>
    public RQSetPlayerInfo? Full;
    public int BestWeapon;
    /// <summary>The value for each kind of ranking.</summary>
    public readonly int[] Scores = new int[(int)RankType.TopMaxCount];
}
