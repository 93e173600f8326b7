using Varno.Game.Friends;
using Varno.Game.Missions;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>The server's clock and its days, weeks and months.</summary>
public sealed partial class VarnoGameManager
{
    /// <summary>Clocks this close count as equal.</summary>
    private const int ClockTolerance = 9;
    private static readonly TimeSpan LongAbsence = TimeSpan.FromMinutes(9);
    /// <summary>Seconds after a day's end at which the server is asked about it, and then again until it agrees.</summary>
    private const int Later = 2;

    private DateTime _pausedAt;
    /// <summary>The end of the day about which the server was asked last.</summary>
    private long _askedFor;

    /// <summary>Opens the pages that belong to the player's account.</summary>
    public string WebToken { get; private set; } = "";

    public DateTime ServerTimeNowUTC => WallClock.UtcNow.AddSeconds(serverInfo.ClientDifferTime);
    public long ServerUnixTimeNowUTC => TemUtility.DateToUnixTime(ServerTimeNowUTC);

    /// <summary>When the present day began. All of these are 0 before the login, and while a new day's login runs behind an open screen.</summary>
    public long GetThisDay() => serverInfo.DailyResetInfo?.PreResetTime ?? 0;
    public long GetNextDay() => serverInfo.DailyResetInfo?.CurrentResetTime ?? 0;
    public long GetNextWeek() => serverInfo.WeeklyResetInfo?.CurrentResetTime ?? 0;
    public long GetNextMonth() => serverInfo.MonthlyResetInfo?.CurrentResetTime ?? 0;

    private void SetServerTimeInfo(LoginToServerRes res)
    {
        SetPeriods(res.DayResetTime, res.WeekResetTime, res.MonthResetTime);
        UpdateCurrentServerTime(res.CurrentTime);
        Tables.ServerTimeZone = res.TimeZone;
    }

    private void SetPeriods(NetResetTimeInfo? day, NetResetTimeInfo? week, NetResetTimeInfo? month) =>
        (serverInfo.DailyResetInfo, serverInfo.WeeklyResetInfo, serverInfo.MonthlyResetInfo) =
            (day ?? serverInfo.DailyResetInfo, week ?? serverInfo.WeeklyResetInfo, month ?? serverInfo.MonthlyResetInfo);

    public void UpdateCurrentServerTime(int serverTime)
    {
        long difference = serverTime - WallClock.UnixSeconds;
        serverInfo.ClientDifferTime = Math.Abs(difference) <= ClockTolerance ? 0 : difference;
    }

    /// <summary>Somebody may set this machine's clock while he plays: what is left of an event or until the next energy must not go by it.</summary>
    /// <param name="askedAt">When the answer that names this time was asked for. If the clock was set since then, or the machine has slept, only the next one can tell.</param>
    public void KeepInStep(int serverTime, long askedAt)
    {
        long now = ServerUnixTimeNowUTC;
        if (serverTime < Math.Min(askedAt, now) - ClockTolerance || serverTime > Math.Max(askedAt, now) + ClockTolerance) UpdateCurrentServerTime(serverTime);
    }

    /// <summary>Whether a time lies outside the present day, week or month.</summary>
    public bool IsPassedResetDate(long time, ResetRule rule)
    {
        if (serverInfo is not { DailyResetInfo: { } day, WeeklyResetInfo: { } week, MonthlyResetInfo: { } month }) return false;
        NetResetTimeInfo? period = rule switch { ResetRule.DailyReset => day, ResetRule.WeeklyReset => week, ResetRule.MonthlyReset => month, _ => null };
        return period is not null && (time < period.PreResetTime || time > period.CurrentResetTime);
    }

    /// <summary>Any answer of the server brings the news of a new day. For whoever does nothing meanwhile, at home, in the guild's house or on a page, the game asks.</summary>
    protected override void OnFrame()
    {
        if (GetNextDay() is not (> 0 and var end) || end == _askedFor || !IsLogin || ServerUnixTimeNowUTC < end + Later) return;
        if (VarnoSceneManager.Instance is not { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP or VarnoSceneManager.SCENE_NAME_GUILD_MAIN, IsLoading: false } || TutorialUI.IsTutorialing()) return;
        _askedFor = end;
        AskAbout(end);
    }

    // What an answer remembers takes memory as soon as its method begins: not in each frame.
    private void AskAbout(long end) => Net.Send(new RetrieveResetTimeReq(), answer =>
    {
        // A server whose clock is a little behind has yet to end the day.
        if (answer.CurrentTime <= end) Tweens.Call(this, Later, () => _askedFor = 0).IgnoreTimeScale();
    });

    /// <summary>Asks the server for the time; when the day is over, the player is told and logged in again.</summary>
    public void RetrieveResetTime(Callback? callback = null)
    {
        if (!IsLogin || TutorialUI.IsTutorialing()) return;
        Net.Send(new RetrieveResetTimeReq(), res =>
        {
            UpdateCurrentServerTime(res.CurrentTime);
            bool isOver = IsPassedResetDate(ServerUnixTimeNowUTC, ResetRule.DailyReset);
            // Nobody is called home out of a fight: there the new day is noticed as with any other answer, and told later.
            if (isOver && VarnoSceneManager.Instance.IsBattleScene) return;
            SetPeriods(res.DayResetTime, res.WeekResetTime, res.MonthResetTime);
            WebToken = res.WebToken;
            if (!isOver)
            {
                callback.CheckTargetToInvoke();
                return;
            }
            Clean();
            UI.Open(CommonUI.Urgent, box => box.SetupConfirmByKey("COMMON_TIP", "DAY_ALREADY_CHANGE", "COMMON_OK", () => LoginOfNewDay(UIManager.Instance.GoHome)));
        });
    }

    /// <summary>The old day's login no longer counts.</summary>
    internal void LoginOfNewDay(Action then)
    {
        string town = ServerConfig.Instance.GetPreviousSelectedServerUrl();
        // The title knows other towns.
        if (town.Length == 0) ShowMessageAndReturnTitle("SYSTEM_SERVER_MAINTENANCE");
        else LoginToGameService(town, () =>
        {
            MissionHelper.Instance.ResetMonthlyActivityCounterID();
            GameServerService.Instance.DayChange = true;
            then();
        });
    }

    protected override void OnAppPaused(bool paused)
    {
        VarnoCommunityManager.Instance.bApplicationQuit = paused;
        if (paused)
        {
            _pausedAt = WallClock.UtcNow;
            return;
        }
        if ((WallClock.UtcNow - _pausedAt).Duration() > LongAbsence) RetrieveResetTime();
        SetDesignContentScale();
    }
}
