namespace Varno.Battle;

/// <summary>Something in a stage that moves, gives, counts or ends.</summary>
public partial class MapObjEvent : EventPointBase
{
    public MapObjData Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.MAPEVENT_OBJ;
    public override bool IsNeedClip() => Data.mapEvent == (int)MapEventEnum.START_FALL;
    public override bool IsNeedCheckClipAlone() => true;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<MapObjData>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUB2D);
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
