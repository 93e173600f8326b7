namespace Varno.Game;

/// <summary>Where a stage leads.</summary>
public sealed class StageHelper : Singleton<StageHelper>
{
    /// <summary>What the home scene opens on the player's next arrival.</summary>
    public enum STAGE_END_GO
    {
        HOMETOP, STORYSTAGESELECT, COOPSTAGESELECT, PVPROOMSELECT, BOSSCHALLENGE, GACHA, LOGIN_BONUS, PVPRANDOMMATCHING, GUIDE, SEASONRANDOMMATCHING, SEASON,
        ACTIVITYEVENT, WOLRDBOSS, CRUSADE, FRIENDPVPCREATEPRIVATEROOM, FRIENDPVPJOINPRIVATEROOM, TOTALWAR,
    }

    public STAGE_END_GO nStageEndGoUI { get; set; }
    /// <summary>What goes with it.</summary>
    public object?[]? nStageEndParam { get; set; }
    /// <summary>The event whose stage was entered last.</summary>
    public int activityEventStageMainID { get; set; }

    /// <summary>How many tries at a stage the player has bought today.</summary>
    public int GetExtraResetCount(int stageID) => PlayerNetManager.Instance.dicStage.GetValueOrDefault(stageID)?.netStageInfo?.ExtraResetCount ?? 0;
}
