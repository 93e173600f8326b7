using System.Globalization;

namespace Varno.Battle;

/// <summary>Something in a stage that moves, gives, counts or ends. Whoever touches its box sets it off, or a call, or the beginning of the stage.</summary>
public sealed class MapObjEvent : EventPointBase
{
    private enum News { Steps, Happens }

    /// <summary>Steps between two words of the host about how far it has come. One word leads on by a minute at most, and holds it up for a moment that nobody sees.</summary>
    private const int TellEvery = 60, LongestWay = 3750, LongestPause = 12;

    private MapThing? _thing;
    private float _delay, _passed;
    private bool _beginsItself, _isSettled;
    private int _steps;
    /// <summary>Steps by which it is ahead of the host's. It waits for him.</summary>
    private int _ahead;

    public MapObjData Data { get; private set; } = new();
    public MutliSubSave Lists { get; private set; } = new();
    internal MapThing? Thing => _thing;
    /// <summary>How it pushes whoever is in its box, in units a second.</summary>
    public Vector3 Wind => _thing is Draft draft ? draft.Force : default;
    /// <summary>It is stepped.</summary>
    public bool IsRunning { get; set; }

    public override StageObjType Kind => StageObjType.MAPEVENT_OBJ;
    public override bool IsNeedClip() => Data.mapEvent == (int)MapEventEnum.START_FALL;
    public override bool IsNeedCheckClipAlone() => true;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<MapObjData>(sLoad);
        Lists = Data.Lists();
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox, _beginsItself) = (Data.nSetID, Data.bUB2D, Data.bRunAtInit);
        _thing = MapThing.Of(this);
        _thing?.Ready();
        StageParts.Load(this, Data.Datas);
    }

    protected override void Init() => this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID == 0 || call.nID != nSetID || _thing?.Answer() == true) return;
        OnEvent(call.tTransform ?? StageUpdate.GetMainPlayerTrans());
    }

    protected override void UpdateEvent()
    {
        Settle();
        if (_beginsItself)
        {
            _beginsItself = false;
            OnEvent(null);
        }
        if (bCheckAble && UsesBox && EventB2D is { } box) LookAround(box.Bounds);
        if (_ahead > 0) _ahead--;
        else if (IsRunning) Run();
    }

    /// <summary>Once, when all its parts are there.</summary>
    private void Settle()
    {
        if (_isSettled) return;
        _isSettled = true;
        _thing?.Settle();
    }

    private void LookAround(Bounds area)
    {
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0 && bCheckAble; i--)
        {
            VarnoCharacter hero = players[i];
            if (hero.refRideBaseObj is { } ride && Exists(ride))
            {
                if (Data.bCheckRideObj && ride.Hp > 0 && HasTouched(hero, ride.Controller)) OnEvent(ride.Transform);
            }
            else if (Data.bCheckPlayer && hero is { bIsNpcCpy: false, Hp: > 0 } && hero.SceneObject.IsOnInHierarchy && HasTouched(hero, hero.Controller)) OnEvent(hero.Transform);
        }
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0 && Data.bCheckEnemy && bCheckAble; i--)
            if (foes[i].mEnemy is { Hp: > 0 } foe && Touches(foe.Controller)) OnEvent(foe.Transform);

        bool HasTouched(VarnoCharacter hero, Controller2D body) => Touches(body) || body.Collider2D.ComponentEnabled && hero.Tracks.Touch(area, body);
        bool Touches(Controller2D body) => body.Collider2D.ComponentEnabled && StageResManager.CheckBoundsIntersectNoZEffect(area, body.Collider2D.Bounds);
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (_thing is not { } thing) return;
        if (IsRunning && !thing.AnswersAlways)
        {
            thing.BeginAgain();
            return;
        }
        if (!IsRunning) (_delay, _passed) = (thing.Delay, 0);
        thing.Begin(TriggerTransform);
    }

    /// <summary>Runs on, or begins to, after a pause.</summary>
    internal void Start(float after) => (IsRunning, _delay, _passed) = (true, after, 0);

    /// <summary>More time for the player, wherever the stage counts some down.</summary>
    public static void GiveTime(float seconds)
    {
        foreach (EventPointBase point in Fight.Now.Events)
            if (point is MapObjEvent { _thing: Counter counter }) counter.Give(seconds);
    }

    private void Run()
    {
        if (++_steps % TellEvery == 0) Tell((int)News.Steps, string.Create(CultureInfo.InvariantCulture, $"{_steps},{_thing!.Whereabouts}"));
        if (_delay > 0)
        {
            _passed += Step;
            if (_passed <= _delay)
            {
                _thing!.Idle();
                return;
            }
            _delay = 0;
        }
        _thing!.Run();
    }

    public override void LockAnimator(bool bLock)
    {
        foreach (Animator animator in SceneObject.GetAllBelow<Animator>()) animator.ComponentEnabled = !bLock;
    }

    // In company each steps it himself. Whoever is behind the host catches up.

    public override bool IsForAll(int news) => (News)news == News.Happens && _thing is { IsForAll: true };

    /// <summary>Tells the others what the host has decided.</summary>
    internal void TellEvent(string what) => Tell((int)News.Happens, what);

    protected override void PassOwn(StateText state)
    {
        Settle();
        (IsRunning, _steps, _delay, _passed, _beginsItself) = (state.Pass(IsRunning), state.Pass(_steps), state.Pass(_delay), state.Pass(_passed), state.Pass(_beginsItself));
        _thing?.Pass(state);
    }

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        if ((News)nKey1 == News.Happens) _thing?.Hear(smsg.Split(','));
        else if ((News)nKey1 == News.Steps)
        {
            string[] told = smsg.Split(',');
            int then = int.Parse(told[0], CultureInfo.InvariantCulture), there = then + (int)(StageSyncManager.Instance.HostAvgDelayTime / Step);
            // The host has told it before that step.
            if (IsRunning && told is [_, { Length: > 0 } place] && _thing!.PutRight(place, (_steps - then + 1) * Step)) _steps = then - 1;
            _ahead = Math.Clamp(_steps - there, 0, LongestPause);
            for (int most = LongestWay; IsRunning && _steps < there && most > 0; most--) Run();
        }
    }
}
