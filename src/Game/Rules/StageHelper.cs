namespace Varno.Game;

/// <summary>Where a stage leads.</summary>
public sealed class StageHelper : Singleton<StageHelper>
{
    public enum STAGE_END_GO { HOMETOP = 0, LOGIN_BONUS = 6 }

    public STAGE_END_GO nStageEndGoUI { get; set; }
}
