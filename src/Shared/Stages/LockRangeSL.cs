using System.Text.Json.Serialization;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Keeps camera and players in one part of the stage.</summary>
public sealed class LockRangeSL : IStageRecord
{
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
        get => string.Join(',', Text(bLockNet), Text(fOY, "0.000"), Text(bUseBoxCollider2D), Text(bSlowWhenMove), Text(bFirstTImeNoSlowWhenMove), Text(bChangeToBattleHint), Text(bSavePlayerIDFlag), Text(bChangeToGoArrowHint));
        set
        {
            if (value.Length == 0) return;
            var fields = new StageFields(value.Split(','));
            (bLockNet, fOY, bUseBoxCollider2D) = (fields.Bool(), fields.Float(), fields.Bool(bUseBoxCollider2D));
            (bSlowWhenMove, bFirstTImeNoSlowWhenMove, bChangeToBattleHint) = (fields.Bool(), fields.Bool(), fields.Bool());
            (bSavePlayerIDFlag, bChangeToGoArrowHint) = (fields.Bool(), fields.Bool());
        }
    }

    [JsonIgnore] public bool bLockNet;
    /// <summary>How much higher the camera looks.</summary>
    [JsonIgnore] public float fOY;
    [JsonIgnore] public bool bUseBoxCollider2D = true;
    /// <summary>A battle begins, or the way goes on.</summary>
    [JsonIgnore] public bool bChangeToBattleHint, bChangeToGoArrowHint;
    /// <summary>Time passes slowly while the picture closes, and perhaps not yet the first time.</summary>
    [JsonIgnore] public bool bSlowWhenMove, bFirstTImeNoSlowWhenMove;
    /// <summary>Unless all share it: each player closes it for himself, and again after the others.</summary>
    [JsonIgnore] public bool bSavePlayerIDFlag;
}
