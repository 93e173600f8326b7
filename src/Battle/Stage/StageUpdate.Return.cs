namespace Varno.Battle;

/// <summary>Who leads a battle with others, and how somebody who was away catches up with it.</summary>
public sealed partial class StageUpdate
{
    private const float BetweenQuestions = 1, LongestSilence = 3, CountsAsAway = 10, BetweenSigns = 0.5f, LongestScene = 10;
    /// <summary>Who leads may stand still, too. After ten seconds the room lets somebody else lead.</summary>
    private const int MostQuestions = 15;

    private Routine? _waitsForState, _waitsForStart;
    private float _waitLeft, _signLeft, _lineless;
    /// <summary>Questions since the last sign of somebody who knows.</summary>
    private int _asked;
    /// <summary>Questions that were asked while he still stood.</summary>
    private int _askedStanding;
    private Why _held;
    private bool _isExplained;
    private CommonUI? _holdBox;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;

    /// <summary>What the stage's players tell each other about the battle as a whole.</summary>
    internal StageSyncEventClass Events { get; }
    /// <summary>How it ends, for all of them.</summary>
    internal Outcome Outcome { get; }

    /// <summary>A host gives his role to the first who is there; without one he keeps it.</summary>
    public static void ReqChangeHost()
    {
        if (!bIsHost || Room.ListMemberInfo.Find(m => m.PlayerId != Me && m is { bInGame: true, bInPause: false }) is not { } next) return;
        Room.SetHost(next.PlayerId);
        StageSyncManager.Instance.SendChangeHost(Me, next.PlayerId);
    }

    /// <summary>Back in the room: the host tells how things stand.</summary>
    internal void Rejoin() => SendReConnectMsg();

    /// <summary>Asks the host how the battle stands, as soon as the stage runs here.</summary>
    public void SendReConnectMsg()
    {
        if (!gbIsNetGame || IsEnd) return;
        if (!gbStageReady)
        {
            if (_waitsForStart is not { IsRunning: true }) _waitsForStart = StartRoutine(AskWhenReady());
            return;
        }
        // He may lead because all others have gone home.
        Outcome.Ask();
        if (bIsHost)
        {
            StageSyncManager.Instance.TellBack();
            PlayOn();
        }
        else if (_waitsForState is not { IsRunning: true })
        {
            bWaitReconnect = true;
            _waitsForState = StartRoutine(AskForState());
        }
    }

    /// <summary>The battle goes on from how it stands here.</summary>
    internal void PlayOn()
    {
        StopWaiting();
        Room.bIsReConnect = false;
        GoOn(Why.Return);
    }

    private IEnumerator<Wait?> AskWhenReady()
    {
        while (!gbStageReady) yield return CoroutineDefine._waitForEndOfFrame;
        Rejoin();
    }

    /// <summary>Asks once a second. After a while without an answer from those who play the battle is over for this player; as long as they are away, too, he waits. Whoever leads and has no hero yet only asks the room.</summary>
    private IEnumerator<Wait?> AskForState()
    {
        // A scene that waits for somebody of whom nothing was heard here never ends by itself.
        for (float left = LongestScene; nRunStageCtrlCount > 0 && left > 0; left -= GameTime.RealDelta) yield return CoroutineDefine._waitForEndOfFrame;
        Hold(Why.Return);
        (_waitLeft, _asked, _askedStanding) = (0, 0, 0);
        float heard = 0, held = 0;
        for (; bWaitReconnect; _waitLeft -= GameTime.RealDelta)
        {
            // Mostly the answer is there before anybody could read that he waits for it.
            if ((held += GameTime.RealDelta) > BetweenQuestions && SceneObject.Get<LockStep>() is null) ExplainHold();
            if (CBSocketClient.Instance.IsAnswering && Room.HasCompany) heard += GameTime.RealDelta;
            // Nobody is left who knows better, or he keeps it to himself to win the duel.
            if ((bIsHost || heard > MostQuestions * BetweenQuestions && HasWaitedForHim) && (HasHero || Fight.Now.Room.ComeBack()))
            {
                PlayOn();
                yield break;
            }
            if (_waitLeft <= 0)
            {
                if (_asked > (bIsHost ? 0 : MostQuestions))
                {
                    PauseCommonOut(true);
                    yield break;
                }
                // A question that nobody can hear is none.
                if (CBSocketClient.Instance.IsAnswering && (bIsHost || Room.HasCompany)) _asked++;
                StageSyncManager.Instance.TellBack();
                Outcome.Ask();
                if (GetMainPlayerVC() is { Hp: > 0 }) _askedStanding++;
                Tell(StageWord.IsBack, Me, evenAsGuest: true, evenWhileAway: true);
                _waitLeft = BetweenQuestions;
            }
            yield return CoroutineDefine._waitForEndOfFrame;
        }
    }

    /// <summary>This player's hero is here, or the next one of his team will be as soon as the battle goes on.</summary>
    private static bool HasHero => GetMainPlayerVC() is not null || Fight.Now.Room.IsComing(Me) || AwaitsHero(Me);

    /// <summary>A player has fallen in a duel, and his hero or the next one will stand there in a moment.</summary>
    private static bool AwaitsHero(string player) => UI.Find(RoomScreens.DuelBar) is PvpBarUI bar && bar.Awaits(player);

    /// <summary>The host is busy with a script, but he has heard: however long that takes, nobody gives up.</summary>
    internal void WaitOn() => (_waitLeft, _asked, LetsHostGoOn) = (BetweenQuestions, 0, bWaitReconnect);

    /// <summary>Something must end there before this player can hear how things stand, and can't while a duel waits for him.</summary>
    internal bool LetsHostGoOn { get; private set; }

    /// <summary>He was hit before everything stood still. The host has heard of that only when he answers what was asked afterwards, and a slow line brings older answers first.</summary>
    internal bool HasFallenSince() => GetMainPlayerVC() is { Hp: < 1 } && _askedStanding-- > 0;

    /// <summary>He knows how things stand.</summary>
    private void StopWaiting()
    {
        bWaitReconnect = LetsHostGoOn = false;
        StopRoutine(_waitsForState);
    }

    /// <summary>Why a battle with others stands still.</summary>
    [Flags]
    internal enum Why { Nothing = 0, Step = 1, Silence = 2, Return = 4, Any = Step | Silence | Return, Over = 8 }

    /// <summary>The battle stands still until others are heard, or hear this player.</summary>
    internal bool IsHeld => _held != Why.Nothing;
    /// <summary>This player is on his way back, or the battle goes on without him meanwhile.</summary>
    internal bool IsAway => bWaitReconnect || Room.bIsReConnect || Room.bWaitConnect;

    /// <summary>A duel has stood still while he was away. So nothing has happened to him there that he doesn't know, whatever who leads says.</summary>
    internal bool HasWaitedForHim => SceneObject.Get<LockStep>() is { HasWaitedForHim: true };

    /// <summary>Stands still for one more reason. A way back, or a break where steps pace the battle, may be over at once, and the player reads of it only when it isn't.</summary>
    internal void Hold(Why why)
    {
        if (IsEnd || _held.HasFlag(why)) return;
        _held |= why;
        VarnoGameManager.Instance.IsGamePause = true;
        if (why == Why.Silence) ExplainHold();
        BattleInfoUI.Instance?.ShowWayOut();
    }

    /// <summary>These reasons are gone. The battle goes on after the last.</summary>
    internal void GoOn(Why why)
    {
        if ((_held & why) == Why.Nothing) return;
        _held &= ~why;
        if (IsHeld) return;
        VarnoGameManager.Instance.IsGamePause = false;
        _isExplained = false;
        _holdBox?.CloseWhenOpen();
        _holdBox = null;
        BattleInfoUI.Instance?.ShowWayOut();
    }

    /// <summary>Says once why nothing moves.</summary>
    internal void ExplainHold()
    {
        if (_isExplained || IsEnd) return;
        _isExplained = true;
        UI.Open(CommonUI.Urgent, box =>
        {
            // The word about the last break may have come only just now.
            _holdBox?.CloseWhenOpen();
            _holdBox = box;
            box.SetupConfirmByKey("COMMON_TIP", _held.HasFlag(Why.Return) && CBSocketClient.Instance.IsAnswering && Room.HasCompany ? "BATTLE_CATCHING_UP" : "NETWORK_UNSTABLE", "COMMON_OK", null);
            if (!_isExplained) box.CloseWhenOpen();
        });
    }

    /// <summary>Friends go on without whoever finds no way back. Here foes would stand still, and nothing that he did would count: so does he, and reads why, unless he is asked something.</summary>
    private void WatchWayBack()
    {
        _lineless = gbIsNetGame && !gbRegisterPvpPlayer && !Outcome.IsWon && Room.bWaitConnect ? _lineless + GameTime.RealDelta : 0;
        if (_lineless <= LongestSilence) return;
        Hold(Why.Return);
        if (CBSocketClient.Instance.IsTrying) ExplainHold();
    }

    /// <summary>Between players nobody goes on while another can't be heard.</summary>
    private void WatchMembers()
    {
        // Whoever has lost his own line hears nobody: that is for the way back.
        if (!gbRegisterPvpPlayer || IsHeld || !CBSocketClient.Instance.Connected()) return;
        if ((_signLeft -= GameTime.RealDelta) <= 0)
        {
            _signLeft = BetweenSigns;
            StageSyncManager.Instance.TellAlive();
            Room.ResetCheckConnectTime(Me);
        }
        // Where steps pace the battle they tell for whom it waits, and how long. Of six somebody always stutters.
        if (!Room.UpdateCheckConnectTime(GameTime.RealDelta, LongestSilence, CountsAsAway) || SceneObject.Get<LockStep>() is { IsPaced: true } || Room.ListMemberInfo.Count > 2) return;
        Hold(Why.Silence);
        StartRoutine(WaitForMembers());
    }

    private IEnumerator<Wait?> WaitForMembers()
    {
        do
        {
            StageSyncManager.Instance.TellAlive();
            Room.ResetCheckConnectTime(Me);
            yield return Wait.RealSeconds(BetweenQuestions);
        }
        while (Room.UpdateCheckConnectTime(BetweenQuestions, LongestSilence, CountsAsAway));
        GoOn(Why.Silence);
    }

    /// <summary>Shots from before the break are no news any more.</summary>
    public static void BackAllBulletByDisconnect()
    {
        for (int i = Fight.Now.Bullets.Count - 1; i >= 0; i--)
            if (i < Fight.Now.Bullets.Count) Fight.Now.Bullets[i].BackToPool();
    }
}
