namespace Varno.Battle;

/// <summary>Something in a stage that acts on whoever touches it.</summary>
public sealed class MapCollisionEvent : EventPointBase
{
    private Breakable? _breakable;

    public MapCollisionSL Data { get; private set; } = new();

    public override StageObjType Kind => StageObjType.STAGECOLLISION_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<MapCollisionSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        nSetID = Data.nSetID;
        if (Data.mapEvent == (int)MapCollisionEnum.COLLISION_DESTRUCTIBLE) _breakable = new(this, Data.param_save);
        else Later.Call(((MapCollisionEnum)Data.mapEvent).ToString());
        StageChildren.Load(this, Data.Datas, part => _breakable?.Take(part));
    }

    protected override void Init() => GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);
    protected override void OnRemoved() => GenericEventManager.Instance.DetachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID != 0 && call.nID == nSetID) OnEvent(call.tTransform);
    }

    public override void OnEvent(Transform? TriggerTransform) => _breakable?.Break(TriggerTransform?.SceneObject.Get<StageObjBase>());
}
