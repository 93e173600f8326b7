namespace Varno.Game;

/// <summary>Answers for the red marks of the menus.</summary>
public sealed class HintHelper : ManagedSingleton<HintHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    public bool DisplayPvpRewardHint => Later.Call<bool>();
    public bool DisplayGuideHint => Later.Call<bool>();
    public bool IsAnyFinalStrikeCanStrengthen() => Later.Call<bool>();
}
