namespace Varno.Shared;

/// <summary>A wall that nobody sees.</summary>
public sealed class StageBlockWallData : IStageRecord
{
    public static StageObjType Type => StageObjType.BLOCKWALL_OBJ;

    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public int nLayer = 11;
    /// <summary>0 stops everybody, -1 lets those through who go left, 1 those who go right.</summary>
    public int nSemiBlockMode;
}
