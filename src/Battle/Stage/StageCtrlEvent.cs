namespace Varno.Battle;

/// <summary>A script of a stage.</summary>
public partial class StageCtrlEvent : EventPointBase
{
    public StageCtrlDataSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGECTRL_OBJ;
    public override bool IsNeedClip() => false;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<StageCtrlDataSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUB2D);
        Difficulty = Data.bDDF ? Data.nDF : null;
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
