using System.Numerics;
using System.Text.Json.Serialization;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>An area that brings its players back to safe ground.</summary>
public sealed class StageRebounSL : IStageRecord
{
    public static StageObjType Type => StageObjType.STAGEREBORN_OBJ;

    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public List<Vector3> ReturnPoints = [];

    /// <summary>How these four are stored.</summary>
    public string sSave
    {
        get => string.Join(',', Text(nBitParam), Text(nRebornEventID), Text(nRebornEventID2), Text(fRebornWaitTime, "0.###"));
        set
        {
            var fields = new StageFields(value.Length == 0 ? [] : value.Split(','));
            (nBitParam, nRebornEventID, nRebornEventID2, fRebornWaitTime) = (fields.Int(), fields.Int(), fields.Int(), fields.Float());
        }
    }

    /// <summary>1: whoever enters returns. 2: the dead wait until they live again. 4: the question whether to go on comes after the wait.</summary>
    [JsonIgnore] public int nBitParam;
    [JsonIgnore] public int nRebornEventID, nRebornEventID2;
    [JsonIgnore] public float fRebornWaitTime;
}
