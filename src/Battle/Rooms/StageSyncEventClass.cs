using System.Globalization;

namespace Varno.Battle;

/// <summary>What the players of a stage tell each other about it as a whole: time, rises, the end, and how things stand for somebody who has come back.</summary>
public sealed class StageSyncEventClass(StageUpdate stage)
{
    /// <summary>Seconds between two signs that the host has heard but is busy.</summary>
    private const float BusySign = 0.8f;
    /// <summary>Seconds between two answers to the same player. Whoever sees other foes than the host may ask after each of his looks.</summary>
    private const float BetweenStates = 0.35f;
    /// <summary>The steps of a rise: it is asked for, allowed, and done.</summary>
    private const string Asked = "0", Allowed = "1", Done = "2";

    /// <summary>Whom the host is about to tell how things stand.</summary>
    private readonly HashSet<string> _asking = [];

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static PvpBarUI? DuelBar => UI.Find(RoomScreens.DuelBar) as PvpBarUI;
    private static BattleInfoUI? Hud => BattleInfoUI.Instance;
    private static GenericEventManager Bus => GenericEventManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    private static void Tell(StageWord what, string text, bool evenAsGuest = true) => StageUpdate.Tell(what, text, evenAsGuest);
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    private static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    public void OnSyncStageEvent(string sIDKey, int nKey1, string sMsg)
    {
        string[] parts = sMsg.Split(',');
        string who = parts[0];
        var what = (StageWord)nKey1;
        if (!MaySay(what, who)) return;
        if (what == StageWord.GivesUp) Room.SetPlayerGaveUp(who);
        switch (what)
        {
            case StageWord.Reborn: Rise(who, parts); break;
            // Nobody ends a duel by saying that it is late.
            case StageWord.CountDown when Room.IsPvp && !stage.CanBeSoLate(Number(who)): break;
            case StageWord.CountDown when Room.IsPvp && !StageUpdate.IsFlagFight: DuelBar?.SetTime(Number(who)); break;
            case StageWord.CountDown: Hud?.ShowStageCountDownTime(Number(who)); break;
            case StageWord.IsBack when StageUpdate.bIsHost && _asking.Add(who): stage.StartRoutine(TellState(who)); break;
            case StageWord.State when who == Me && sMsg.Split(',', 3) is [_, var isWhole, var state]:
                // The answer to a second question would take him back to where he was.
                if (isWhole != "1") new BattleState(stage).ReadCalled(state);
                else if ((StageUpdate.bWaitReconnect || Room.bIsReConnect) && !stage.HasFallenSince()) stage.TakeOver(state);
                break;
            case StageWord.NextHero: Fight.Now.Room.ChangeNextCharacter(who); break;
            // Only a script begins that clock, and each game does so for itself.
            case StageWord.BattleTimer when !Room.IsPvp && Hud?.CountsUp == true: Hud?.ShowStageStartTimer(Number(who), Number(parts[1])); break;
            case StageWord.Flags: Hud?.NetSetFlagScore(Whole(who), Whole(parts[1]), Whole(parts[2])); break;
            case StageWord.Decided: stage.Outcome.Hear(Whole(who), Whole(parts[1]), parts[2]); break;
            case StageWord.HostIsBusy: stage.WaitOn(); break;
            case StageWord.GivesUp when !Room.IsPvp: stage.StartRoutine(SendAway(who)); break;
            // He won't come back. In the season only three defeats count, and his hero still stands there.
            case StageWord.GivesUp when Room is { ListMemberInfo.Count: 2, IsSeason: false }: stage.Outcome.Decide(Outcome.Won); break;
            case StageWord.Spawns: Fight.Now.Room.GoOnWithout(who, hasLeft: false); break;
            case StageWord.Foes when !StageUpdate.bWaitReconnect:
                var foes = new StateText(sMsg);
                PassFoes(foes);
                CompareCalled(foes.Pass(""));
                break;
            case StageWord.Stands when StageUpdate.GetPlayerByID(who) is { IsLocalPlayer: false } hero:
                if (parts.Length > 4 && Whole(parts[1]) > 0) DuelBar?.Correct(who, Whole(parts[4]));
                Correct(hero, Whole(parts[1]), Whole(parts[2]), Whole(parts[3]));
                break;
            case StageWord.AsksCalled when StageUpdate.bIsHost && parts.Length == 2 && _asking.Add(who): stage.StartRoutine(TellCalled(who, parts[1])); break;
            case StageWord.Left: StageItems.Put(Whole(who), new(Number(parts[1]), Number(parts[2]), 0)); break;
            case StageWord.Taken: DroppedItem.HearTaken(who, Whole(parts[1]), new(Number(parts[2]), Number(parts[3]), 0)); break;
        }
    }

    /// <summary>The host decides; everybody else speaks for himself. Whoever lies on the ground may be helped by all.</summary>
    private static bool MaySay(StageWord what, string who) => what switch
    {
        StageWord.Reborn => true,
        StageWord.IsBack or StageWord.NextHero or StageWord.GivesUp or StageWord.Spawns or StageWord.AsksCalled or StageWord.Stands => StageUpdate.Speaker is null || StageUpdate.Speaker == who,
        _ => StageUpdate.IsHostSpeaking,
    };

    // How things stand.

    /// <summary>Tells somebody everything, as soon as all heroes stand and no script runs. He hears that it will come.</summary>
    private IEnumerator<Wait?> TellState(string who)
    {
        // He has no keys until he knows, and his own hero may wait for them here.
        if (StageUpdate.GetPlayerByID(who) is null) Fight.Now.Room.GoOnWithout(who, hasLeft: false);
        for (float since = BusySign; StageUpdate.bIsHost && IsBusy; since += GameTime.Delta)
        {
            if (since >= BusySign)
            {
                Tell(StageWord.HostIsBusy, Me);
                since = 0;
            }
            yield return null;
        }
        // How it has ended the room tells him.
        if (StageUpdate.bIsHost && !stage.IsEnd) Tell(StageWord.State, $"{who},1,{new BattleState(stage).Write(isOver: false)}", evenAsGuest: false);
        yield return Wait.For(Rest(who));
    }

    /// <summary>Tells somebody only of those called foes whom he asks for.</summary>
    private IEnumerator<Wait?> TellCalled(string who, string named)
    {
        Tell(StageWord.State, $"{who},0,{BattleState.WriteCalled(named)}", evenAsGuest: false);
        yield return Wait.For(Rest(who));
    }

    /// <summary>To write down how things stand takes a while: whoever asks without end holds up nobody.</summary>
    private IEnumerator<Wait?> Rest(string who)
    {
        yield return Wait.RealSeconds(BetweenStates);
        _asking.Remove(who);
    }

    /// <summary>Nothing can be told yet: somebody's hero is still on his way, or a script runs.</summary>
    private bool IsBusy => !stage.IsEnd && (stage.nRunStageCtrlCount > 0 || Room.ListMemberInfo.Exists(m => m.bInGame && StageUpdate.GetPlayerByID(m.PlayerId) is null));

    /// <summary>Tells where foes are, what they do, and who has been called.</summary>
    /// <inheritdoc cref="PassFoes"/>
    internal static void TellFoes(bool all)
    {
        var state = new StateText();
        PassFoes(state, all);
        state.Pass(NameCalled());
        Tell(StageWord.Foes, state.ToString(), evenAsGuest: false);
    }

    private static string NameCalled() => string.Join(' ', BattleState.AllCalled.Select(BattleState.NameOf));

    /// <summary>Somebody may be called on one device alone: by a shot that has met a wall here and a hero there. Whoever sees others than the host asks how those stand; what was only late is there by then.</summary>
    private static void CompareCalled(string told)
    {
        HashSet<string> differ = [.. told.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        differ.SymmetricExceptWith(NameCalled().Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (differ.Count > 0) Tell(StageWord.AsksCalled, $"{Me},{string.Join(' ', differ)}");
    }

    /// <summary>Somebody has said of the local player's hero what only he can know.</summary>
    internal bool IsDoubted { get; set; }

    /// <summary>Tells how the local player's hero really stands, if others may take it otherwise, and among friends now and then in any case: some news of him reach nobody.</summary>
    internal void TellOwn(bool isTime)
    {
        if ((IsDoubted || isTime && !Room.IsPvp) && StageUpdate.GetMainPlayerVC() is { } own) Tell(StageWord.Stands, string.Create(CultureInfo.InvariantCulture, $"{Me},{own.Hp},{own.HealHp},{own.DmgHp},{DuelBar?.LivesOf(Me) ?? 0}"));
        IsDoubted = false;
        KeepOwn();
    }

    /// <summary>If this game crashes in a duel the next one knows how its player stood.</summary>
    internal void KeepOwn()
    {
        if (!stage.IsEnd && !stage.IsAway && stage.SceneObject.Get<LockStep>() is { IsPaced: true }) StageSyncManager.Keep(new BattleState(stage).WriteOwn());
    }

    private static void Correct(VarnoCharacter hero, int health, int healed, int lost)
    {
        if (health < 1)
        {
            Fight.Now.Room.Fell(hero.sPlayerID);
            return;
        }
        if ((hero.Hp, hero.HealHp, hero.DmgHp) == (health, healed, lost)) return;
        if (hero.Hp < 1)
        {
            (hero as VarnoNetCharacter)?.GoWhereHePlays();
            Fight.Now.Room.Raise(hero.sPlayerID);
        }
        hero.TakeHealth(Math.Clamp(health, 0, hero.MaxHp), healed, lost);
        // He may fall again at once.
        Bus.NotifyEvent(EventManager.ID.STAGE_UPDATE_PLAYER_LIST);
    }

    /// <summary>Tells what somebody has left, and from where it falls.</summary>
    internal static void TellLeft(int item, Vector3 from) =>
        Tell(StageWord.Left, string.Create(CultureInfo.InvariantCulture, $"{item},{from.X},{from.Y}"), evenAsGuest: false);

    /// <summary>Tells who was first at an item that lay there.</summary>
    internal static void TellTaken(VarnoCharacter hero, DroppedItem item)
    {
        Vector3 at = item.Transform.Position;
        Tell(StageWord.Taken, string.Create(CultureInfo.InvariantCulture, $"{hero.sPlayerID},{item.Skill},{at.X},{at.Y}"), evenAsGuest: false);
    }

    /// <summary>Where foes are, and what they do. Copies that were elsewhere go on from there.</summary>
    /// <param name="all">Also those who have rested at the same place for a while.</param>
    public static void PassFoes(StateText state, bool all = true)
    {
        List<PhasedEnemy> foes = [.. Fight.Now.Foes.Select(entry => entry.mEnemy).OfType<PhasedEnemy>().Where(foe => foe.HasCourse && (all || !foe.HasRested))];
        int tick = state.Pass(GameLogicUpdateManager.GameFrame);
        int? here = state.IsTold ? Fight.Now.HostClock.Here(tick) : null;
        for (int i = 0, count = state.Count(foes.Count); i < count; i++)
        {
            string id = state.Pass(state.IsTold ? "" : foes[i].sNetSerialID);
            PhasedEnemy? foe = state.IsTold ? foes.Find(one => one.sNetSerialID == id) : foes[i];
            PhasedEnemy.Course told = PhasedEnemy.Course.Pass(state, state.IsTold ? default : foe!.Now);
            (int healed, int lost) = (state.Pass(foe?.HealHp ?? 0), state.Pass(foe?.DmgHp ?? 0));
            if (state.IsTold) foe?.KeepUp(healed, lost);
            if (here is { } then) foe?.Correct(told, then);
        }
    }

    /// <summary>Whoever lies on the ground asks, anybody who may allows it, and then all see him rise.</summary>
    private static void Rise(string who, string[] parts)
    {
        switch (parts[1])
        {
            case Asked when StageUpdate.Speaker == who:
                if (StageUpdate.GetPlayerByID(who) is { Hp: > 0 } || Hud?.CheckPlayerCanReborn(who) == true) Tell(StageWord.Reborn, $"{who},{Allowed},{parts[2]}");
                break;
            // Only what he has asked for himself, and at that price.
            case Allowed when who == Me && Hud is { Wanted: { } price, CannotGoOn: false } hud && StageUpdate.GetMainPlayerVC() is { Hp: < 1 }:
                hud.CloseSendRebornMsgCoroutine();
                // Nobody sees him stand who couldn't pay for it.
                if (price == Revivals.Price.Item) hud.PayAndRise(refused: hud.ShowContinueSelect, rises: () => RiseForAll(price));
                else RiseForAll(price);
                break;
            case Done:
                Hud?.UnRegisterRebornPlayerList(who);
                // How far his keys are he says himself.
                if (StageUpdate.Speaker == who) Varno.Game.Controls.InputStorage.Instance.SetInputRecordNO(who, Whole(parts[3]));
                Fight.Now.Room.Raise(who);
                break;
        }
    }

    /// <summary>The local player gets up, and the others see it.</summary>
    internal static void RiseForAll(Revivals.Price price)
    {
        if (StageUpdate.GetMainPlayerVC() is not { } own) return;
        Tell(StageWord.Reborn, string.Create(CultureInfo.InvariantCulture, $"{Me},{Done},{(int)price},{own.GetNowRecordNO()}"));
        Hud?.Rise();
    }

    /// <summary>Somebody gives up, perhaps before his hero is built here. A script may still need him; then he goes.</summary>
    private IEnumerator<Wait?> SendAway(string who)
    {
        VarnoCharacter? gone;
        while ((gone = StageUpdate.GetPlayerByID(who)) is null && Room.HasPlayer(who) || stage.nRunStageCtrlCount > 0)
        {
            if (gone?.IsDead() == true) Bus.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, gone.sNetSerialID, false, 0f, 0f);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        if (gone is null) yield break;
        Bus.NotifyEvent(EventManager.ID.STAGE_PLAYER_DESTROY_ED, gone, true);
        gone.refRideBaseObj?.LosePilot();
        Companions.SendAway(Fight.Now.Others.OfType<PetControllerBase>().Where(pet => pet.Owner == gone));
        gone.RemovePlayerObjInfoBar();
        gone.SetActiveFalse();
    }
}
