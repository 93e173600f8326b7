using System.Globalization;

namespace Varno.Battle;

/// <summary>A script of a stage. A hero who comes into its box, or a call, starts it; its steps follow each other by their waits, and some hold it until what they began is over.</summary>
public sealed class StageCtrlEvent : EventPointBase
{
    private enum News { Continues = 6, Called = 7, Begins = 9 }

    private readonly ScriptCommands _commands;
    private int _next, _holds;
    private float _time;
    /// <summary>Who has come into its box. Whoever leads by then begins it.</summary>
    private VarnoCharacter? _caller;
    private bool _runs, _isHeld, _countsAgain;
    /// <summary>What others have waited for already.</summary>
    private readonly HashSet<int> _freed = [];

    public StageCtrlEvent() => _commands = new(this);

    public StageCtrlDataSL Data { get; private set; } = new();
    /// <summary>Who has started it.</summary>
    public SceneObject? tObj { get; private set; }

    public override StageObjType Kind => StageObjType.STAGECTRL_OBJ;
    public override bool IsNeedClip() => false;
    private List<StageCtrlInsTruction> Steps => Data.StageCtrlInsTructions;
    private static GenericEventManager Events => GenericEventManager.Instance;

    public override void LoadByString(string sLoad)
    {
        Data = StageText.Load<StageCtrlDataSL>(sLoad);
        EventB2D = SetBox(Data.B2DX, Data.B2DY, Data.B2DW, Data.B2DH);
        (nSetID, UsesBox) = (Data.nSetID, Data.bUB2D);
        foreach (StageCtrlInsTruction step in Steps) ScriptCommands.Preload(step);
    }

    protected override void Init() => this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, CallOnByID);

    private void CallOnByID(StageEventCall call)
    {
        if (call.nID == 0 || call.nID != nSetID || !StageUpdate.bIsHost) return;
        VarnoCharacter? hero = call.tTransform?.SceneObject.Get<VarnoCharacter>() ?? StageUpdate.GetMainPlayerVC() ?? Fight.Now.Players.FirstOrDefault();
        if (hero is null) return;
        Tell((int)News.Called, hero.sPlayerID);
        OnEvent(hero.Transform);
    }

    protected override void UpdateEvent()
    {
        if (bCheckAble && UsesBox && EventB2D is { } box)
        {
            Bounds area = box.Bounds;
            List<VarnoCharacter> players = Fight.Now.Players;
            for (int i = players.Count - 1; i >= 0 && bCheckAble; i--)
                if (players[i] is { bIsNpcCpy: false } hero && !hero.IsDead() && (hero.Tracks.Cross(area) || LockRangeEvent.Crosses(area, hero.vLastMovePt, hero.Transform.Position))) _caller = hero;
        }
        if (StageUpdate.bIsHost && bCheckAble && Exists(_caller)) OnEvent(_caller!.Transform);
        if (_runs && !_isHeld) Run();
    }

    public override void OnEvent(Transform? TriggerTransform)
    {
        if (bCheckAble && !_runs && Fight.Now.Players.Find(p => p.Transform == TriggerTransform) is { } hero) Begin(hero);
    }

    private void Begin(VarnoCharacter hero)
    {
        (bCheckAble, _caller, tObj, _next, _time) = (false, null, hero.SceneObject, 0, 0);
        Tell((int)News.Begins, string.Create(CultureInfo.InvariantCulture, $"{_time:0.000},{hero.sPlayerID}"));
        _runs = true;
        StageUpdate.Running!.nRunStageCtrlCount++;
    }

    /// <summary>Does all whose time has come. What it waits for doesn't count.</summary>
    private void Run()
    {
        float due = 0;
        for (int i = 0; i < _next; i++) due += Steps[i].fWait;
        for (; _next < Steps.Count && !_isHeld; _next++)
        {
            StageCtrlInsTruction step = Steps[_next];
            due += step.fWait;
            if (due >= _time + Step) break;
            switch ((STAGE_CTRL_EVENT)step.tStageCtrl)
            {
                case STAGE_CTRL_EVENT.CTRL_GOTO_STEP: Skip((int)MathF.Round(step.nParam1), ref due); break;
                case STAGE_CTRL_EVENT.CTRL_CHECK_STAGECLEARED:
                    if (ScriptCommands.WasCleared(itself: step.nParam2 > 0)) Skip((int)MathF.Round(step.nParam1), ref due);
                    break;
                default: Do(step); break;
            }
        }
        if (!_isHeld) _time += Step;
        if (_next >= Steps.Count && !_isHeld) End();
    }

    /// <summary>On to a later step, counted from 1; past the last one it is over. The waits in between count as passed.</summary>
    private void Skip(int to, ref float due)
    {
        if (to == 0 || to > Steps.Count) to = Steps.Count + 1;
        for (; _next + 2 < to; _next++)
        {
            float wait = Steps[_next + 1].fWait;
            (due, _time) = (due + wait, _time + wait);
        }
    }

    private void Do(StageCtrlInsTruction step)
    {
        int hold = ++_holds, next = _next + 1;
        _isHeld = true;
        // Whatever answers late, or twice, finds another hold.
        bool holds = _commands.Do(step, () => Continue(hold, next));
        if (!holds) _isHeld = false;
        else if (_freed.Contains(next)) Release();
    }

    private void Continue(int hold, int next)
    {
        if (hold != _holds || !_isHeld) return;
        Free();
        Tell((int)News.Continues, next.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Somebody else has waited for it.</summary>
    private void Release()
    {
        _holds++;
        Free();
        ScriptCommands.CloseCard();
    }

    private void Free()
    {
        _isHeld = false;
        if (_countsAgain) StageUpdate.Running!.gbAddStageUseTime = true;
        _countsAgain = false;
    }

    /// <summary>Whoever talks, or reads who is coming, doesn't lose time.</summary>
    internal void StopClock()
    {
        if (StageUpdate.Running is not { gbAddStageUseTime: true } stage) return;
        (stage.gbAddStageUseTime, _countsAgain) = (false, true);
    }

    /// <summary>A shot flies through its box.</summary>
    internal bool IsShotInside() => EventB2D is { } box && Fight.Now.Bullets.Exists(shot => Holds(box.Bounds, shot.Transform.Position));

    /// <summary>For everybody who listens to scripts: the hero who has started it, and all foes.</summary>
    internal void Forward(StageCtrlInsTruction step) => Events.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL, tObj, step);

    private void End()
    {
        if (!_runs) return;
        (_runs, _isHeld) = (false, false);
        _holds++;
        if (StageUpdate.Running is { } stage) stage.nRunStageCtrlCount--;
    }

    public override void StopEvent()
    {
        if (!_runs) return;
        End();
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
    }

    // In company the host says when and with whom it begins. Then each runs it himself, and whoever has waited for something frees the others.

    public override bool IsForAll(int news) => (News)news == News.Continues;

    /// <summary>The part that is over isn't shown again.</summary>
    protected override void PassOwn(StateText state)
    {
        bool runs = state.Pass(_runs);
        (_next, _time) = (state.Pass(_next), state.Pass(_time));
        if (runs == _runs || (tObj = StageUpdate.GetMainPlayerVC()?.SceneObject ?? tObj) is null) return;
        if (_runs)
        {
            Free();
            StopEvent();
        }
        else
        {
            _runs = true;
            StageUpdate.Running!.nRunStageCtrlCount++;
        }
    }

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        string[] parts = smsg.Split(',');
        switch ((News)nKey1)
        {
            case News.Begins or News.Called when !_runs && bCheckAble && StageUpdate.GetPlayerByID(parts[^1]) is { } hero: Begin(hero); break;
            case News.Continues when int.TryParse(parts[0], CultureInfo.InvariantCulture, out int next):
                if (_isHeld && _next == next) Release();
                else if (_next < next) _freed.Add(next);
                break;
        }
    }
}
