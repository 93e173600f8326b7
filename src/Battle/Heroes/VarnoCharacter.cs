namespace Varno.Battle;

/// <summary>The one class of player characters.</summary>
public partial class VarnoCharacter : StageObjBase
{
    /// <summary>An empty magazine refills by itself after so many milliseconds, in this part of the usual time.</summary>
    public static int AutoReloadDelay => VarnoConst.AUTO_RELOAD;
    public static float AutoReloadPercent => VarnoConst.AUTO_RELOAD_PERCENT * 0.01f;

    public PerBuffManager selfBuffManager = new();
    public bool LockSkill { get; set; }
    public bool LockWeapon { get; set; }
}
