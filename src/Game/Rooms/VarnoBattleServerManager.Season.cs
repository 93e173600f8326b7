namespace Varno.Game.Rooms;

/// <summary>A match of the sparring season: three heroes each, one after the other.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>How the last battle between players ended: 0 lost, 1 won, 2 a draw.</summary>
    public int nWinType { get; set; }
    /// <summary>The season has ended while the match ran.</summary>
    public bool bSeasonExpired { get; set; }

    /// <summary>Begins a season match anew: nobody is hurt, nobody has fallen.</summary>
    public void OnInitSeasonCharaterMaxHPList() => Later.Call();
    /// <summary>Somebody has lost all three heroes, so the match counts.</summary>
    public bool CheckSeasonKillEnemyNum() => Later.Call<bool>();
    /// <summary>How the season match stands, for somebody who comes back into it, and the way to take it over.</summary>
    public string WriteSeason() => Later.Call<string>();
    /// <inheritdoc cref="WriteSeason"/>
    public void ReadSeason(string text) => Later.Call();

    /// <summary>Tells the game server how the heroes have fought, then goes on in any case.</summary>
    public void ReportSeasonBattle(bool hasWon, Action done) => Later.Call();
    /// <summary>Closes the match at the game server, then goes on in any case.</summary>
    public void EndSeasonBattle(bool hasWon, Action done) => Later.Call();

    /// <summary>Tells the game server who fights whom. When the season is over the player reads it at home.</summary>
    private void BeginSeasonBattle(Callback begins) => Later.Call();
    /// <summary>Finds the player's rank in the running season; false without a season.</summary>
    private void FindSeasonRank(Action<bool> found) => Later.Call();
}
