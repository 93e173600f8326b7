namespace Varno.Battle;

/// <summary>A way for foes.</summary>
public partial class StagePatrolPath : StageSLBase
{
    public StagePatrolPathSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.PATROLPATH_OBJ;

    public override void LoadByString(string sLoad) => Data = StageText.Load<StagePatrolPathSL>(sLoad);
    /// <summary>Nothing about it changes.</summary>
    public override void Pass(StateText state) { }
}
