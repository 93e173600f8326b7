using System.Numerics;

namespace Varno.Shared;

/// <summary>A map object: something that moves, gives, counts or ends. What its settings mean depends on its kind.</summary>
public sealed class MapObjData : IStageRecord
{
    public static StageObjType Type => StageObjType.MAPEVENT_OBJ;

    /// <summary>The kind, <see cref="MapEventEnum"/>.</summary>
    public int mapEvent;
    /// <summary>Seen from where it is.</summary>
    public Vector3 MoveToPos;
    public float fDelayTime, fMoveTime;
    public bool bLoop;
    /// <summary>Bits or an id.</summary>
    public int nType;
    /// <summary>Who sets it going.</summary>
    public bool bCheckPlayer = true, bCheckEnemy, bCheckRideObj = true;
    public bool bRunAtInit;
    /// <summary>Uses its box.</summary>
    public bool bUB2D = true;
    /// <summary>A cue sheet for music, and for all others the text of a <see cref="MutliSubSave"/>.</summary>
    public string bmgs = "";
    public string bmge = "";
    public int nSetID;
    public SpeedCurve mspd = new();
    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public List<StageObjData> Datas = [];

    /// <summary>The lists that kinds other than music have; empty ones when none are stored.</summary>
    public MutliSubSave Lists() => mapEvent != (int)MapEventEnum.PLAYBGM && JsonHelper.TryDeserialize(bmgs, out MutliSubSave? lists) ? lists : new();
}
