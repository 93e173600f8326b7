using System.Globalization;

namespace Varno.Battle;

/// <summary>Something in a stage that acts on whoever touches it.</summary>
public sealed class MapCollisionEvent : EventPointBase
{
    private TouchThing? _thing;
    private bool _isPrepared;

    public MapCollisionSL Data { get; private set; } = new();
    /// <summary>It is stepped.</summary>
    public bool IsRunning { get; set; }

    internal Breakable? Breakable => _thing as Breakable;
    internal bool IsBelt => _thing is Belt;
    /// <summary>It comes down on whoever stands there.</summary>
    internal bool StrikesAt(Vector3 place) => (_thing as Crusher)?.IsAbove(place) == true;
    internal bool PressesAt(Vector3 place) => (_thing as Crusher)?.IsAround(place) == true;

    public override StageObjType Kind => StageObjType.STAGECOLLISION_OBJ;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<MapCollisionSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        nSetID = Data.nSetID;
        _thing = TouchThing.Of(this);
        StageParts.Load(this, Data.Datas);
    }

    protected override void Init() => this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    /// <summary>Nobody is near, and it stands still: it doesn't hum on.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (AudioManager.HasInstance) SceneObject.Get<SoundEmitter>()?.StopAll();
    }

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID != 0 && call.nID == nSetID) OnEvent(call.tTransform);
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        Prepare();
        if (IsRunning) _thing?.CallAgain(TriggerTransform);
        else
        {
            IsRunning = true;
            _thing?.Begin();
        }
    }

    /// <summary>On every client: each looks who touches it.</summary>
    protected override void UpdateEvent()
    {
        Prepare();
        if (IsRunning) _thing?.Run();
    }

    // What it can still bear is the same for all, and so is when it strikes.

    private const int Hit = 0, Mends = 1, SetsOut = 2;

    internal void TellHealth(float health, StageObjBase? shooter) => Tell(Hit, string.Create(CultureInfo.InvariantCulture, $"{shooter?.sNetSerialID},{health:0.000}"));

    /// <summary>When it is whole again the host says.</summary>
    internal void TellMended() => Tell(Mends);

    internal void TellSetOut() => Tell(SetsOut);

    /// <summary>Whoever hits it.</summary>
    public override bool IsForAll(int news) => news == Hit;

    protected override void PassOwn(StateText state)
    {
        Prepare();
        IsRunning = state.Pass(IsRunning);
        _thing?.Pass(state);
    }

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        if (nKey1 == SetsOut && IsRunning) (_thing as Crusher)?.SetOut();
        if (Breakable is not { } thing) return;
        Prepare();
        if (nKey1 == Mends) thing.ComeBack();
        // Of two who hit it at the same moment neither mends it again.
        else if (smsg.Split(',') is [var who, var health] && float.TryParse(health, CultureInfo.InvariantCulture, out float left) && left < thing.Health)
            thing.Become(left, StageUpdate.GetSOBByNetSerialID(who)?.Transform);
    }

    /// <summary>Once, when the stage runs and all parts are there.</summary>
    internal void Prepare()
    {
        if (_isPrepared) return;
        (_isPrepared, IsRunning) = (true, Data.bS);
        _thing?.Ready();
    }
}
