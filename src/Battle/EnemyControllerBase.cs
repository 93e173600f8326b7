namespace Varno.Battle;

/// <summary>What all foes have in common.</summary>
public partial class EnemyControllerBase : StageObjBase
{
    /// <summary>Its row; none until it has been set up.</summary>
    public MOB_TABLE? EnemyData { get; protected set; }
}
