namespace Varno.Shared;

/// <summary>A script.</summary>
public sealed class StageCtrlDataSL : IStageRecord
{
    public static StageObjType Type => StageObjType.STAGECTRL_OBJ;

    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public List<StageCtrlInsTruction> StageCtrlInsTructions = [];
    public int nSetID;
    /// <summary>Uses its box.</summary>
    public bool bUB2D = true;
}
