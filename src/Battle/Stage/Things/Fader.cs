namespace Varno.Battle;

/// <summary>Pieces that fade away and come back, or the other way round. As long as anything is seen of them they carry.</summary>
internal sealed class Fader(MapObjEvent map) : MapThing(map)
{
    private Piece[] _pieces = [];
    private float _time;

    private MutliMove Rest => Map.Lists.listMutliMove.FirstOrDefault() ?? new();
    private bool Is(FaderMarks mark) => ((FaderMarks)Map.Lists.nBitParam0 & mark) != 0;

    public override void Settle()
    {
        _pieces = Piece.Of(Map);
        if (Is(FaderMarks.BeginsHidden)) Show(0);
    }

    public override void Begin(Transform? cause) => (Map.IsRunning, Map.bCheckAble, _time) = (_pieces.Length > 0, false, 0);

    public override void Pass(StateText state) => _time = state.Pass(_time);

    private void Show(float part)
    {
        foreach (Piece piece in _pieces)
        {
            piece.Fade(part);
            piece.IsSolid = part > 0;
        }
    }

    public override void Run()
    {
        float fade = MathF.Max(Step, Data.fMoveTime), hold = Rest.fMoveTime, before = _time;
        _time += Step;
        if (before == 0) Sound(goes: !Is(FaderMarks.BeginsHidden));
        if (before < fade + hold && _time >= fade + hold) Sound(goes: Is(FaderMarks.BeginsHidden));
        float changed = Math.Clamp(MathF.Min(_time, 2 * fade + hold - _time) / fade, 0, 1);
        Show(Is(FaderMarks.BeginsHidden) ? changed : 1 - changed);
        if (_time < 2 * fade + hold) return;
        _time = 0;
        if (Is(FaderMarks.WaitsAgain)) (Map.IsRunning, Map.bCheckAble) = (false, true);
        else if (Data.bLoop) Map.Start(Data.fDelayTime + Rest.tMovePos.X);
        else Map.IsRunning = false;
    }

    private void Sound(bool goes)
    {
        if (Is(FaderMarks.IsHeard)) Play(goes ? 0 : 1);
    }
}

/// <summary>Pieces that are there or not: each call changes that.</summary>
internal sealed class Switcher(MapObjEvent map) : MapThing(map)
{
    private const string Here = "1", Gone = "0";
    /// <summary>Less than that doesn't carry.</summary>
    private const float Carries = 0.05f;

    private Piece[] _pieces = [];
    /// <summary>They are on as long as it is there, and make the picture flicker when it comes back.</summary>
    private StageNoisePlayer[] _noises = [];
    private float _fade = 1;
    private double _last = double.MinValue;
    private bool _isShown;

    private bool Is(SwitcherMarks mark) => ((SwitcherMarks)Data.nType & mark) != 0;
    private float FadeTime => Is(SwitcherMarks.Fades) ? MathF.Max(Step, Map.Lists.listMutliMove.FirstOrDefault()?.fMoveTime ?? 0) : Step;

    public override void Settle()
    {
        (_pieces, _isShown, _noises) = (Piece.Of(Map), Is(SwitcherMarks.Shown), Map.SceneObject.GetAllBelow<StageNoisePlayer>(includeOff: true));
        Show();
    }

    public override void Pass(StateText state)
    {
        (_isShown, _fade) = (state.Pass(_isShown), state.Pass(_fade));
        if (state.IsTold) Show();
    }

    /// <summary>In company the host's calls count: who has missed one would see it the other way round from then on.</summary>
    public override void Begin(Transform? cause)
    {
        if (!StageUpdate.bIsHost || VarnoTimerManager.Now - _last <= Data.fMoveTime) return;
        _last = VarnoTimerManager.Now;
        Switch(!_isShown);
        Map.TellEvent(_isShown ? Here : Gone);
    }

    public override void Hear(string[] what)
    {
        if (what is [Here or Gone] && what[0] == Here != _isShown) Switch(!_isShown);
    }

    private void Switch(bool isShown)
    {
        (_isShown, _fade, Map.IsRunning) = (isShown, 0, true);
        if (Is(SwitcherMarks.Once) || !Data.bLoop) Map.bCheckAble = false;
        if (!_isShown) Play(0);
    }

    public override void Run()
    {
        _fade = MathF.Min(1, _fade + Step / FadeTime);
        Show();
        Map.IsRunning = _fade < 1;
    }

    private void Show()
    {
        float part = _isShown ? _fade : 1 - _fade;
        foreach (Piece piece in _pieces)
        {
            piece.Fade(part);
            piece.IsSolid = part >= Carries;
        }
        foreach (StageNoisePlayer noise in _noises)
            if (noise.SceneObject.IsOn != _isShown) noise.SceneObject.IsOn = _isShown;
    }
}
