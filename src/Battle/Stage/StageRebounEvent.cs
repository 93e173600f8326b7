namespace Varno.Battle;

/// <summary>Brings its players back to safe ground.</summary>
public partial class StageRebounEvent : EventPointBase
{
    public StageRebounSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGEREBORN_OBJ;
    public override bool IsNeedClip() => false;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<StageRebounSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
