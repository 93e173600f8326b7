namespace Varno.Battle;

/// <summary>How a stage ends.</summary>
public sealed partial class StageUpdate
{
    private void ShowStageRewardUI() => Later.Call();
}
