namespace Varno.Shared;

/// <summary>A map collision: something that acts on whoever touches it.</summary>
public sealed class MapCollisionSL : IStageRecord
{
    public static StageObjType Type => StageObjType.STAGECOLLISION_OBJ;

    public int nSetID;
    /// <summary>The kind, <see cref="MapCollisionEnum"/>.</summary>
    public int mapEvent;
    /// <summary>Runs from the beginning.</summary>
    public bool bS = true;
    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    /// <summary>What the kind needs, parted by commas.</summary>
    public string param_save = "";
    public List<StageObjData> Datas = [];
}
