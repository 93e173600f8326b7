namespace Varno.Battle;

/// <summary>The common beginning, and the delay with which each does what he has decided, so that all do it together.</summary>
public sealed partial class StageSyncManager
{
    /// <summary>Seconds for which the host waits for everybody's word, and for one who is still loading.</summary>
    private const float AnswerTime = 5, LoadingTime = 1;
    /// <summary>Seconds after which nobody is waited for any more.</summary>
    private const float LongestWait = 120;
    /// <summary>Seconds. News become no more later than that from one measure of them to the next.</summary>
    private const float MostLater = 0.1f;
    private const float BetweenLooks = 0.4f, BetweenQuestions = 1;
    private const int LooksBetweenTimes = 5;
    /// <summary>Said of a battle that goes on already.</summary>
    private const string Long = "long";

    private readonly HashSet<string> _ready = [];
    private bool _isLoading = true, _isSomebodyLoading;

    private static bool IsAlone => Room.ListMemberInfo.Count(m => m.bInGame) <= 1;

    /// <summary>The way into a battle begins.</summary>
    internal void BeginLoading() => _isLoading = true;

    /// <summary>This client has everything. Alone it begins at once.</summary>
    private void StageRqStart(bool bNetGame, bool bIsHost)
    {
        _isLoading = false;
        HostAvgDelayTime = 0;
        if (bNetGame) StageUpdate.Running?.StartRoutine(BeginTogether());
        if (!bNetGame || Room.bIsReConnect) Events.NotifyEvent(EventManager.ID.STAGE_ALLOK);
    }

    private bool IsEverybodyReady => Room.ListMemberInfo.TrueForAll(m => !m.bInGame || m.PlayerId == Me || _ready.Contains(m.PlayerId));

    /// <summary>The host begins when all are ready, or when for a while nobody has said that he is still loading. The others ask him until he does.</summary>
    private IEnumerator<Wait?> BeginTogether()
    {
        for (double since = GameTime.Now; !StageUpdate.gbStageReady && GameTime.Now - since <= LongestWait;)
        {
            if (!StageUpdate.bIsHost && IsAlone) Room.SetHost(Me);
            if (StageUpdate.bIsHost)
            {
                _ready.Clear();
                _isSomebodyLoading = false;
                if (!IsAlone) Send(Kind.AsksLoading, Me);
                for (float passed = 0; passed < (_isSomebodyLoading ? LoadingTime : AnswerTime) && !IsEverybodyReady; passed += GameTime.Delta) yield return CoroutineDefine._waitForEndOfFrame;
                if (!_isSomebodyLoading && StageUpdate.bIsHost) break;
            }
            else Send(Kind.AsksStart, Me);
            for (float passed = 0; passed < BetweenQuestions && !StageUpdate.bIsHost && !StageUpdate.gbStageReady; passed += GameTime.Delta) yield return CoroutineDefine._waitForEndOfFrame;
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        if (!StageUpdate.gbStageReady)
        {
            if (StageUpdate.bIsHost) Send(Kind.Starts, Me);
            Events.NotifyEvent(EventManager.ID.STAGE_ALLOK);
        }
        for (int looks = 0; ; looks++)
        {
            bool isTime = looks % LooksBetweenTimes == 0;
            if (isTime) Room.KeepWayOpen();
            StageUpdate.Running?.Events.TellOwn(isTime);
            foreach (StageRideableObj ride in Fight.Now.Things.Values.OfType<StageRideableObj>()) ride.TellDriver();
            if (StageUpdate.bIsHost && !IsAlone)
            {
                if (isTime) Send(Kind.Time, (float)GameTime.RealNow, HostAvgDelayTime);
                StageSyncEventClass.TellFoes(all: isTime);
            }
            yield return Wait.Seconds(BetweenLooks);
        }
    }

    /// <summary>Nobody has waited for a game that stood still while it loaded. Here the stage has only begun: its lifts would be elsewhere for as long as it lasts.</summary>
    private static IEnumerator<Wait?> CatchUp()
    {
        while (StageUpdate.GetMainPlayerVC() is not { LockInput: false }) yield return CoroutineDefine._waitForEndOfFrame;
        StageUpdate.Running?.Rejoin();
    }

    /// <summary>What has come far too late once has waited for a game that stood still: nobody's foes hesitate for that.</summary>
    private void Measure(float delay) => HostAvgDelayTime = Bounded(HostAvgDelayTime == 0 ? delay : Math.Min((HostAvgDelayTime + delay) / 2, HostAvgDelayTime + MostLater));

    /// <summary>What others tell of time never holds anybody up for long.</summary>
    private static float Bounded(float delay) => float.IsFinite(delay) ? Math.Clamp(delay, 0, LongestDelay) : 0;

    /// <summary>A foe does what this client has decided when the others see it, and never in the middle of a tick.</summary>
    public void WaitAvgDelayRun(string sNetSyncID, int nSetKey, string sOther)
    {
        float delay = HostAvgDelayTime;
        StartRoutine(Run());

        IEnumerator<Wait?> Run()
        {
            yield return delay > 0 ? Wait.RealSeconds(delay) : null;
            Events.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, sNetSyncID, nSetKey, sOther);
        }
    }

    /// <summary>A player's hero is built. When all are, they come in.</summary>
    public void LoadPlayerEnd(string sPlayerID)
    {
        if (!Room.SetPlayerBuilt(sPlayerID)) return;
        if (bIgnoreReadyGo) Spawn();
        else ShowReadyGo(() =>
        {
            Spawn();
            Room.TellWhoIsAway();
        });
    }

    private void Spawn()
    {
        Events.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_SPAWN);
        bIgnoreReadyGo = true;
    }

    /// <summary>"Ready? Go!" Whoever waits for it goes on in any case.</summary>
    public void ShowReadyGo(Action? cb) => ReadyGo.Play(cb);
}
