namespace Varno.Game.Stages;

/// <summary>What a stage shows beside the battle.</summary>
public sealed class StageUiData
{
    /// <summary>Texts that stand in for the values of the star conditions, as a table and a key.</summary>
    public string[]? sStarGoalKey;
}

/// <summary>What all stages show beside the battle.</summary>
public sealed class StageUiDataScriptObj
{
    public StageUiData? GetStageUiData(STAGE_TABLE stage) => Later.Call<StageUiData?>();
}
