namespace Varno.Battle;

/// <summary>Something in a stage that acts on whoever touches it.</summary>
public partial class MapCollisionEvent : EventPointBase
{
    public MapCollisionSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGECOLLISION_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<MapCollisionSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        nSetID = Data.nSetID;
    }

    public override void OnEvent(Transform? TriggerTransform) => Later.Call();
}
