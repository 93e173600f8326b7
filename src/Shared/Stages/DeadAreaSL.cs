using System.Numerics;

namespace Varno.Shared;

/// <summary>A pit.</summary>
public sealed class DeadAreaSL : IStageRecord
{
    public static StageObjType Type => StageObjType.DEADAREA_OBJ;

    public bool bCheckPlayer = true, bCheckEnemy = true;
    /// <summary>Brings heroes back to where they stood last, not to the nearest return point.</summary>
    public bool bMoveByNotify = true;
    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public List<Vector3> ReturnPoints = [];
}
