namespace Varno.Shared;

/// <summary>A group of events of which only the one that worked last is spent.</summary>
public sealed class StageOneWorkSL : IStageRecord
{
    public static StageObjType Type => StageObjType.STAGEONEWORK_OBJ;

    public int mapEvent;
    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public string param_save = "";
    public List<StageObjData> Datas = [];
    public List<bool> actives = [];
}
