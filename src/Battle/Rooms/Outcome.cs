using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// How a battle with others ends, and alike for all of them. Each sees an end of his own, but only the word of who leads counts, and the room remembers it: whoever lies on the ground, shoots at that moment, or comes back only now hears the same. If the leader is gone, the next one says what he has seen. Rivals hear from him how everybody has fought; who has won the server says, once both have told it what they have seen.
/// </summary>
public sealed class Outcome(StageUpdate stage)
{
    /// <summary>For the player who tells it; the numbers travel.</summary>
    public const int Lost = 0, Won = 1, Drawn = 2;

    /// <summary>Seconds in which a stage that is won may end by itself, and between two questions.</summary>
    private const float OwnEnd = 4, BetweenQuestions = 3;
    /// <summary>After so many questions what this player has seen counts, whoever leads: one who is there has spoken by then, and one who isn't leads no more.</summary>
    private const int MostQuestions = 5;
    /// <summary>Seconds between two looks at what counts, and for which rivals wait for each other's word.</summary>
    private const float BetweenLooks = 0.3f, LongestSilence = 20;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static BattleInfoUI? Hud => BattleInfoUI.Instance;

    /// <summary>It is told, and nothing changes it any more.</summary>
    public bool IsKnown { get; private set; }

    /// <summary>The last foe has fallen, or the stage has ended well: nobody can lose any more, pays, or waits to get up.</summary>
    public static bool IsWon => VarnoBattleUtility.GlobalInvincible || StageUpdate.Running is { IsEnd: true } && StageHelper.Instance.eLastStageResult == StageResult.Win;

    /// <summary>How a duel has ended as this player sees it.</summary>
    private int? _seen;

    /// <summary>A duel is decided as it is seen here: everything stops, and time comes back slowly.</summary>
    internal void Decide(int how)
    {
        // A flag that was won in the last moment is heard of only now.
        if (stage.IsEnd && _seen is not null) _seen = how;
        if (!StageUpdate.gbStageReady || stage.IsEnd) return;
        (stage.IsEnd, _seen) = (true, how);
        StageUpdate.StopStageAllEvent();
        Hud?.SlowDown(() => Tell(how));
    }

    /// <summary>Tells the others what this player has seen, if he leads or as soon as he does. The word of somebody else comes first.</summary>
    internal void Tell(int how)
    {
        if (StageUpdate.gbIsNetGame) stage.StartRoutine(TellOnceLeading());

        IEnumerator<Wait?> TellOnceLeading()
        {
            int asked = 0;
            for (float left = 0; !IsKnown && !StageUpdate.bIsHost; left -= GameTime.RealDelta)
            {
                // Without a line nobody hears him.
                if (left <= 0 && CBSocketClient.Instance.Connected())
                {
                    if (asked++ == MostQuestions) break;
                    Ask();
                    left = BetweenQuestions;
                }
                yield return null;
            }
            if (IsKnown) yield break;
            IsKnown = true;
            StageUpdate.Tell(StageWord.Decided, string.Create(CultureInfo.InvariantCulture, $"{Room.GetMainPlayerTeam()},{how},{new BattleState(stage).Write(isOver: true)}"));
            if (Room.IsPvp) Show(how);
        }
    }

    /// <summary>The room answers whoever was away, if it is over.</summary>
    internal static void Ask() => StageUpdate.Tell(StageWord.AsksDecision, "", evenAsGuest: true, evenWhileAway: true);

    /// <summary>The word that counts, from the side of another player, and how everybody has fought.</summary>
    internal void Hear(int team, int how, string results)
    {
        if (IsKnown || how is < Lost or > Drawn || Room.IsPvp && !SeesEnd) return;
        stage.Recall();
        if (how != Drawn && team != Room.GetMainPlayerTeam()) how = Won - how;
        // Among friends nobody loses while he stands, whatever the one who leads says.
        if (!Room.IsPvp && how != Won && !SeesEnd && StageUpdate.GetMainPlayerVC() is { Hp: > 0 }) return;
        // Who leads may say so, but he doesn't decide for both.
        if (how == Lost && stage.HasWaitedForHim && (StageUpdate.GetMainPlayerVC()?.Hp ?? Fight.Now.Room.Own?.Health) > 0) how = Drawn;
        IsKnown = true;
        new BattleState(stage).Read(results, isOver: true);
        stage.PlayOn();
        if (Room.IsPvp) Show(_seen ?? how);
        else if (how == Won) Win();
        else if (!stage.IsEnd) Hud?.ShowStageLostByContinueRoot();
    }

    /// <summary>Rivals see for themselves when their duel is over, and nobody ends it before. Whoever was away hasn't.</summary>
    private bool SeesEnd => stage.IsEnd || StageUpdate.bIsHost || StageUpdate.bWaitReconnect || Room.bIsReConnect;

    /// <summary>His own Warden may still be falling. Otherwise the stage ends now, and at once if he has no hero in it: he would look at an empty street.</summary>
    private void Win()
    {
        VarnoBattleUtility.GlobalInvincible = true;
        stage.gbAddStageUseTime = false;
        stage.StartRoutine(EndToo());

        IEnumerator<Wait?> EndToo()
        {
            for (float left = StageUpdate.GetMainPlayerVC() is null ? 0 : OwnEnd; left > 0 && !stage.IsEnd; left -= GameTime.RealDelta) yield return null;
            if (!stage.IsEnd) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        }
    }

    /// <summary>Tells the server how this player has seen a duel end, and shows what counts.</summary>
    private void Show(int how)
    {
        // Some hear it before they have seen it, or when they have read that nobody answers.
        if (!stage.IsEnd || stage.IsHeld) StageUpdate.StopStageAllEvent();
        stage.IsEnd = true;
        stage.GoOn(StageUpdate.Why.Over);
        AudioManager.Instance.StopSE();
        bool isSeason = Room.IsSeason;
        int coppers = Net.DuelCoppers;
        // Whoever fights for the season must have beaten somebody three times.
        if (isSeason && !Room.CheckSeasonKillEnemyNum()) how = Drawn;
        var report = new StageEndReq
        {
            StageID = StageHelper.Instance.nLastStageID, PVPMatchType = (sbyte)VarnoMatchManager.Instance.PvpMatchType,
            Result = (sbyte)(how switch { Drawn => StageResult.Draw, Won => StageResult.Win, _ => StageResult.Lose }),
            Power = StageHelper.Instance.nLastOCPower, Score = Room.GetMainPlayerPower(), KillCount = (short)Room.GetMainPlayerKillEnemyNum(),
        };
        if (isSeason) Room.ReportSeasonBattle(() => VarnoGameManager.Instance.StageEndReq(report, _ => Room.EndSeasonBattle(how == Won, Open)));
        else VarnoGameManager.Instance.StageEndReq(report, _ => Open());

        void Open() => stage.StartRoutine(OpenSettled());

        IEnumerator<Wait?> OpenSettled()
        {
            int? settled = null;
            for (double since = GameTime.RealNow; ;)
            {
                bool isAnswered = false;
                Room.AskDuelEnd(end => (settled, isAnswered) = (end, true));
                while (!isAnswered) yield return null;
                // Whoever has gone contradicts nobody.
                if (settled is not null || !Room.HasCompany || GameTime.RealNow - since > LongestSilence) break;
                yield return Wait.RealSeconds(BetweenLooks);
            }
            UI.Open(RoomScreens.DuelResult, screen => screen.Setup(settled ?? how, Net.DuelCoppers - coppers));
            Hud?.OnClickCloseBtn();
        }
    }
}
