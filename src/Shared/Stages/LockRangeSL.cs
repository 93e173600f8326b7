using System.Text.Json.Serialization;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Keeps camera and players in one part of the stage.</summary>
public sealed class LockRangeSL : IStageRecord
{
    /// <summary>A place in the list that nobody needs.</summary>
    private const string None = "0";

    public static StageObjType Type => StageObjType.LOCK_RANGE_OBJ;

    public float fMin, fMax, fTop, fBtn;
    /// <summary>1 to 4: no way back to the left, right, bottom or top. 5: what was locked before.</summary>
    public int nType;
    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public float fSpeed = 10;
    public int nSetID;

    /// <summary>How the rest is stored.</summary>
    public string sMsg
    {
        get => string.Join(',', Text(bLockNet), Text(fOY, "0.000"), Text(bUseBoxCollider2D), None, None, Text(bChangeToBattleHint));
        set
        {
            if (value.Length == 0) return;
            var fields = new StageFields(value.Split(','));
            (bLockNet, fOY, bUseBoxCollider2D) = (fields.Bool(), fields.Float(), fields.Bool(bUseBoxCollider2D));
            (_, _, bChangeToBattleHint) = (fields.Next(), fields.Next(), fields.Bool());
        }
    }

    [JsonIgnore] public bool bLockNet;
    /// <summary>How much higher the camera looks.</summary>
    [JsonIgnore] public float fOY;
    [JsonIgnore] public bool bUseBoxCollider2D = true, bChangeToBattleHint;
}
