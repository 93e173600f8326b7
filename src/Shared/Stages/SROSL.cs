namespace Varno.Shared;

/// <summary>A vehicle that waits in a stage.</summary>
public sealed class SROSL : IStageRecord
{
    public static StageObjType Type => StageObjType.RIDEABLE_OBJ;

    public int nRideID;
    /// <summary>It looks to the left.</summary>
    public bool bBack;
}
