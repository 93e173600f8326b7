using System.Globalization;

namespace Varno.Shared;

/// <summary>What stands between a player and a stage.</summary>
public static class StageEntry
{
    private const int Unlimited = -1;

    /// <summary>The stage that has to be cleared first, or 0.</summary>
    public static int Required(STAGE_TABLE stage) => int.TryParse(stage.s_PRE, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : 0;

    /// <summary>Whether the player has cleared what comes first.</summary>
    public static bool IsUnlocked(Belongings of, STAGE_TABLE stage) => Required(stage) is var first && (first == 0 || of.Stage(first) is not null);

    /// <summary>Whether the stage takes Festival Energy in place of the common one.</summary>
    public static bool IsFestival(STAGE_TABLE stage) => stage.n_TYPE == (int)StageType.Event;

    /// <summary>The energy that one play takes, unless something makes it cheaper (<see cref="StageBonus.Energy"/>). A boss rush takes none.</summary>
    public static int FullCost(STAGE_TABLE stage) => stage.n_TYPE == (int)StageType.BossRush ? 0 : stage.n_AP;

    /// <summary>Two teams pull at a flag there, and falls don't count.</summary>
    public static bool IsFlagFight(STAGE_TABLE stage) => stage is { n_MAIN: 90001, n_SUB: >= 3 and <= 5 };

    /// <summary>How many fight on each side of a duel.</summary>
    public static int TeamSize(STAGE_TABLE stage) => Enum.TryParse(stage.s_PATH.Split(',')[0], out PVPMatchType type) ? type switch
    {
        PVPMatchType.ThreeVSThree => 3,
        PVPMatchType.FiveVSFive => 5,
        _ => 1,
    } : 1;

    /// <summary>Whether it is the stage of the sparring season.</summary>
    public static bool IsSeason(STAGE_TABLE stage) => stage is { n_MAIN: 90000, n_SUB: 1 };

    /// <summary>Whether players fight each other there.</summary>
    public static bool IsDuel(STAGE_TABLE stage) => (StageType)stage.n_TYPE is StageType.Season or StageType.PVP;

    /// <summary>Whether the stage can be played only so many times a period.</summary>
    public static bool IsLimited(STAGE_TABLE stage) => stage.n_PLAY_COUNT != Unlimited;

    /// <summary>How often a limited stage can still be played. The stages of one activity share their plays.</summary>
    public static int PlaysLeft(Belongings of, STAGE_TABLE stage)
    {
        int played = stage.n_TYPE == (int)StageType.Activity ? of.Stages.Where(IsSibling).Sum(s => s.ClearCount) : of.Stage(stage.n_ID)?.ClearCount ?? 0;
        return Math.Max(0, stage.n_PLAY_COUNT - played);

        bool IsSibling(NetStageInfo record) =>
            of.StageRows.TryGetValue(record.StageID, out STAGE_TABLE? row) && row.n_TYPE == stage.n_TYPE && row.n_MAIN == stage.n_MAIN;
    }
}
