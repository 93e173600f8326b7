namespace Varno.Battle;

/// <summary>How a stage ends.</summary>
public sealed partial class StageUpdate
{
    private readonly StageVictory _victory;

    /// <summary>How often the local player's hero has come into the stage.</summary>
    public int nReBornCount { get; private set; }
    internal bool IsSlow => _slowed.Count > 0;

    private void ShowStageRewardUI() => _victory.Begin();
}
