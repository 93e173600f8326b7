namespace Varno.Shared;

/// <summary>The kinds of stage.</summary>
public enum StageType
{
    None = 0, Scenario = 1, Activity = 2, BossChallenge = 3, Event = 4, TeamUp = 5, Tower = 6, TimeAttack = 7, BossRush = 8, RaidBoss = 9,
    Crusade = 10, TWSuppress = 11, TWLightning = 12, TWCrusade = 13, Season = 1000, PVP = 1001,
}
