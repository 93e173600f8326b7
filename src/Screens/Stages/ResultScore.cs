using System.Globalization;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>What stands in the place of the stars after a stage that is played for a score or against the clock.</summary>
/// <param name="Title">The key of what was counted.</param>
/// <param name="Unit">The key of a word behind the number, or nothing.</param>
/// <param name="Value">Of a time, milliseconds.</param>
public sealed record ResultScore(string Title, string Unit, int Value, bool IsTime = false)
{
    private const int ClockMain = 15011;
    private const string Points = "EVENT_STAGE_POINT";

    /// <summary>Nothing for a stage that has stars.</summary>
    public static ResultScore? Of(STAGE_TABLE? stage, float seconds)
    {
        StageRun run = StageRun.Current;
        if (stage is null || run.IsCoop || run.IsPvp) return null;
        return (StageType)stage.n_TYPE switch
        {
            StageType.Activity when stage.n_MAIN == ClockMain => new("STAGE_CLEAR_TIME", "TIME_SECOND", run.Score),
            StageType.Activity when !CountsThings(stage) => new("ACHIEVEMENT_TOTAL_SCORE", Points, run.Score),
            StageType.Activity or StageType.TimeAttack or StageType.BossRush => new("RESULT_TIME", "", (int)(seconds * 1000), true),
            StageType.RaidBoss => new("RAID_CONTRIBUTION", "", Math.Min(run.Score, VarnoConst.RAID_DAMAGE_LIMIT)),
            StageType.Crusade when run.Mode == StageMode.Contribute => new("RAID_CONTRIBUTION", "", Math.Min(run.Score, VarnoConst.GUILD_CRUSADE_LIMIT)),
            StageType.TWSuppress or StageType.TWLightning or StageType.TWCrusade => new("TOTALWAR_RANK_POINT", "", Said("FinalScore") ?? 0),
            _ => null,
        };
    }

    /// <summary>A stage that counts things for its goals has no points.</summary>
    private static bool CountsThings(STAGE_TABLE stage) => VarnoBattleServerManager.Instance.tStageUiDataScriptObj.GetStageUiData(stage) is { nUIType: StageUiData.STAGE_UI_ENUM.ShowGetItemUI2 };

    /// <summary>The number that the server's last text of this name carries.</summary>
    public static int? Said(string name) =>
        StageRun.Current.Results.FindLast(text => text.StartsWith(name, StringComparison.Ordinal)) is { } last &&
        int.TryParse(last.AsSpan(name.Length), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>A part of the value with its unit, as it counts up. A single point needs no word: many languages have only that for several.</summary>
    public string Text(float part)
    {
        int now = (int)MathF.Round(Value * part);
        if (IsTime) return now.Clocked();
        return Unit.Length == 0 || Unit == Points && Value == 1 ? now.Grouped() : $"{now.Grouped()} {Texts.GetStr(Unit).Trim()}";
    }
}
