using System.Globalization;

namespace Varno.Battle;

/// <summary>The stage's time: what is left of it, or what has passed of a limit. In a race one reads what has passed, as in its goals and records. In a room the host tells it to the others.</summary>
public sealed class StageClock : Component, ICatchesUp
{
    private enum Way { None, Down, Up }

    private const int Tick = 4, TeleportTick = 10, LastSeconds = 10;
    /// <summary>Seconds until somebody who gets up can do something.</summary>
    private const float GetsUp = 1;

    [Bound] private readonly SceneObject panel = null!, danger = null!, teleport = null!;
    [Bound] private readonly Image plate = null!;
    [Bound] private readonly Text time = null!, teleportTime = null!;

    private Way _way;
    private bool _isPaused;
    private float _limit;
    private int _shown = -1, _teleport = -1;

    private static STAGE_TABLE? Row => StageHelper.Instance.LastStage;
    private static bool IsRace => (StageType)(Row?.n_TYPE ?? 0) is StageType.TimeAttack or StageType.BossRush;

    /// <summary>Nothing is left of it.</summary>
    public bool IsOver { get; private set; }

    /// <summary>It ends before anybody could get up.</summary>
    internal bool IsAlmostOver => _way != Way.None && !_isPaused && !IsOver && (_way == Way.Down ? Value : _limit - Value) < GetsUp;

    /// <summary>Seconds left, or passed.</summary>
    public float Value { get; private set; }

    public void Run(bool on)
    {
        _isPaused = !on;
        ShowDanger();
    }

    /// <summary>The last seconds frame the picture while they run out: not in a talk, and not once the stage is won.</summary>
    private void ShowDanger() => danger.IsOn = _way == Way.Down && _shown <= LastSeconds && !IsOver && !_isPaused;

    /// <summary>Counts down from the stage's limit, of which so much is used.</summary>
    public void CountDown(float used)
    {
        if (Row is not { n_TIME: > 0 } row) panel.IsOn = false;
        else if (!VarnoBattleServerManager.Instance.IsPvp || StageUpdate.IsFlagFight) Begin(Way.Down, row.n_TIME, Math.Max(0.01f, row.n_TIME - used));
    }

    public bool CountsUp => _way == Way.Up;

    public void CountUp(float limit, float used) => Begin(Way.Up, limit, used);

    private void Begin(Way way, float limit, float value)
    {
        if (IsOver) return;
        (_way, _limit, Value) = (way, limit, value);
        panel.IsOn = true;
        Show(value);
        Tell();
    }

    public void Pass(StateText state)
    {
        (_way, _limit, Value, _isPaused) = (state.Pass(_way), state.Pass(_limit), state.Pass(Value), state.Pass(_isPaused));
        if (!state.IsTold || _way == Way.None) return;
        panel.IsOn = true;
        Show(Value);
    }

    /// <summary>More time for the player.</summary>
    public void Give(float seconds)
    {
        if (_way == Way.Down) Value += seconds;
        else if (_way == Way.Up) Value = Math.Max(0, Value - seconds);
    }

    /// <summary>Brings the others up to date; only a host's word counts.</summary>
    private void Tell()
    {
        if (!StageUpdate.gbIsNetGame || !panel.IsOn) return;
        if (_way == Way.Down) StageUpdate.Tell(StageWord.CountDown, (_limit - Value - StageSyncManager.Instance.HostAvgDelayTime).ToString(CultureInfo.InvariantCulture));
        else if (_way == Way.Up) StageUpdate.Tell(StageWord.BattleTimer, string.Create(CultureInfo.InvariantCulture, $"{_limit},{Value}"));
    }

    protected override void OnFrame()
    {
        if (_way == Way.None || _isPaused || IsOver || !StageUpdate.gbStageReady || VarnoGameManager.Instance.IsGamePause) return;
        Value += _way == Way.Down ? -GameTime.Delta : GameTime.Delta;
        IsOver = _way == Way.Down ? Value <= 0 : Value >= _limit;
        if (IsOver) Value = _way == Way.Down ? 0 : _limit;
        int before = _shown;
        Show(Value);
        if (_shown != before && (_shown % 2 == 0 || IsOver)) Tell();
        if (_shown != before && _way == Way.Down && _shown <= LastSeconds) AudioManager.Instance.PlayBattleSE(Tick);
        if (IsOver) TimeOut();
    }

    /// <summary>Where players take what they can, time ends the stage; elsewhere it is lost.</summary>
    private static void TimeOut()
    {
        StageType kind = (StageType)(Row?.n_TYPE ?? 0);
        if (kind is StageType.Event or StageType.RaidBoss || kind == StageType.Crusade && StageRun.Current.Mode == StageMode.Contribute)
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        else if (kind != StageType.PVP) BattleInfoUI.Instance?.ShowStageLostByContinueRoot();
        else if (StageUpdate.IsFlagFight) BattleInfoUI.Instance?.JudgeFlags();
    }

    /// <summary>What a thing of the stage counts stands in the same place.</summary>
    public void ShowOther(float seconds)
    {
        panel.IsOn = true;
        Show(seconds);
    }

    /// <summary>Only the stage's own time stays.</summary>
    public void HideOther() => panel.IsOn = _way != Way.None;

    /// <summary>Writes only when a second has passed, except where hundredths count. The last seconds are red.</summary>
    private void Show(float seconds)
    {
        int whole = (int)MathF.Ceiling(seconds);
        if (_way == Way.Up) whole = (int)seconds;
        bool isRace = IsRace;
        if (isRace) ShowRace(_way == Way.Down ? _limit - seconds : seconds);
        if (whole == _shown) return;
        _shown = whole;
        if (!isRace) time.Value = whole.Timed();
        ShowDanger();
        plate.Color = Theme.Color(_way == Way.Down && whole <= LastSeconds ? "ember" : "indigo");
    }

    private void ShowRace(float passed)
    {
        int parts = (int)(Math.Max(0, passed) * 100);
        time.Value = string.Create(CultureInfo.CurrentCulture, $"{parts / 6000}:{parts % 6000 / 100m:00.00}");
    }

    /// <summary>A race is won: what one reads until its result comes is the time that stands there.</summary>
    public void StopAt(float used)
    {
        if (IsRace && _way == Way.Down) ShowRace(used);
    }

    /// <summary>Seconds until a gate takes the hero along; nothing left hides them.</summary>
    public void ShowTeleport(float wait)
    {
        int whole = wait > 0 ? (int)MathF.Round(wait) : -1;
        if (whole == _teleport) return;
        _teleport = whole;
        teleport.IsOn = whole >= 0;
        if (whole < 0) return;
        teleportTime.Value = whole.ToString(CultureInfo.InvariantCulture);
        if (whole <= 3 && StageUpdate.GetMainPlayerVC() is { Hp: > 0 }) AudioManager.Instance.PlayBattleSE(TeleportTick);
    }
}
