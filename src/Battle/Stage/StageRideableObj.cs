namespace Varno.Battle;

/// <summary>A vehicle that waits in a stage.</summary>
public partial class StageRideableObj : StageSLBase
{
    public SROSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.RIDEABLE_OBJ;

    public override void LoadByString(string sLoad) => Data = StageText.Load<SROSL>(sLoad);
}
