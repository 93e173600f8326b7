namespace Varno.Battle;

/// <summary>Keeps camera and players in one part of the stage.</summary>
public partial class LockRangeEvent : EventPointBase
{
    public LockRangeSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.LOCK_RANGE_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<LockRangeSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUseBoxCollider2D);
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
