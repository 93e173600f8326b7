namespace Varno.Battle;

/// <summary>A pit.</summary>
public partial class DeadAreaEvent : EventPointBase
{
    public DeadAreaSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.DEADAREA_OBJ;
    public override bool IsNeedClip() => false;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<DeadAreaSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
