using System.Globalization;

namespace Varno.Battle;

/// <summary>What the players of a stage tell each other about it as a whole: time, points, rises, the end, and how things stand for somebody who has come back.</summary>
public sealed partial class StageSyncEventClass(StageUpdate stage)
{
    /// <summary>The numbers travel.</summary>
    private enum STAGE_EVENT
    {
        Reborn = 3, CountDown = 4, Score = 5, IsBack = 6, State = 7, DuelBar = 8, NextHero = 9, BattleTimer = 10, MustCatchUp = 11, Flags = 12, StageLost = 13,
        Decided = 14, HostIsBusy = 15, GivesUp = 16, Spawns = 17, OutOfGame = 18, AsksResult = 20,
    }

    private const int Channel = 3;
    /// <summary>The steps of a rise: it is asked for, allowed, and done.</summary>
    private const string Asked = "0", Allowed = "1", Done = "2", ByItem = "1";

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static BattleInfoUI? Hud => BattleInfoUI.Instance;
    private static GenericEventManager Bus => GenericEventManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    private static void Tell(STAGE_EVENT what, string text, bool evenAsGuest = true) => StageUpdate.SyncStageObj(Channel, (int)what, text, evenAsGuest);
    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    private static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    public void OnSyncStageEvent(string sIDKey, int nKey1, string sMsg)
    {
        string[] parts = sMsg.Split(',');
        string who = parts[0];
        switch ((STAGE_EVENT)nKey1)
        {
            case STAGE_EVENT.Reborn: Rise(who, parts); break;
            case STAGE_EVENT.CountDown when Room.IsPvp && !IsFlagFight: UI.Find(RoomScreens.DuelBar)?.SetTime(Number(who)); break;
            case STAGE_EVENT.CountDown: Hud?.ShowStageCountDownTime(Number(who)); break;
            case STAGE_EVENT.Score: Room.AddScore(who, Whole(parts[1])); break;
            case STAGE_EVENT.IsBack:
                if (StageUpdate.bIsHost) StageSyncManager.Instance.SendChangeHost("", Me);
                stage.StartRoutine(TellState(who));
                break;
            case STAGE_EVENT.State: TakeState(who, parts, sMsg); break;
            case STAGE_EVENT.DuelBar: UI.Find(RoomScreens.DuelBar)?.UpdateLifeByNet(Whole(who), Whole(parts[1]), Number(parts[2])); break;
            case STAGE_EVENT.NextHero: Fight.Now.Room.ChangeNextCharacter(who); break;
            case STAGE_EVENT.BattleTimer: Hud?.ShowStageStartTimer(Number(who), Number(parts[1])); break;
            case STAGE_EVENT.MustCatchUp when who == Me:
                Room.bIsReConnect = true;
                stage.Rejoin();
                break;
            case STAGE_EVENT.Flags: Hud?.NetSetFlagScore(Whole(who), Whole(parts[1]), Whole(parts[2])); break;
            case STAGE_EVENT.StageLost: End(parts.Length > 1 ? (StageResult)Whole(parts[1]) : null); break;
            case STAGE_EVENT.Decided: Decide(Whole(who), Whole(parts[1]), parts[2] == "1"); break;
            case STAGE_EVENT.HostIsBusy: stage.WaitOn(); break;
            case STAGE_EVENT.GivesUp when !Room.IsPvp && StageUpdate.GetPlayerByID(who) is { } gone: stage.StartRoutine(SendAway(gone)); break;
            case STAGE_EVENT.Spawns: Fight.Now.Room.GoOnWithout(who, hasLeft: false); break;
            case STAGE_EVENT.OutOfGame: LetOut(who, parts[1] == "1"); break;
            case STAGE_EVENT.AsksResult when StageUpdate.bIsHost && StageSyncManager.Instance is { nLastSendBattleWinType: not -1 and var result } sync:
                sync.HostSendBattleEndToOther(result, Data.STAGE_TABLE_DICT.TryGetValue(StageHelper.Instance.nLastStageID, out STAGE_TABLE? row) && StageEntry.IsSeason(row), who);
                break;
        }
    }

    private static bool IsFlagFight => Data.STAGE_TABLE_DICT.GetValueOrDefault(StageHelper.Instance.nLastStageID) is { n_MAIN: 90001, n_SUB: 3 };

    /// <summary>Whoever lies on the ground asks, anybody who may allows it, and then all see him rise.</summary>
    private static void Rise(string who, string[] parts)
    {
        switch (parts[1])
        {
            case Asked:
                if (StageUpdate.GetPlayerByID(who) is { Hp: > 0 } || Hud?.CheckPlayerCanReborn(who) == true) Tell(STAGE_EVENT.Reborn, $"{who},{Allowed},{parts[2]}");
                break;
            case Allowed when who == Me:
                Hud?.CloseSendRebornMsgCoroutine();
                if (StageUpdate.GetMainPlayerVC() is not { Hp: < 1 } own) break;
                Tell(STAGE_EVENT.Reborn, string.Create(CultureInfo.InvariantCulture, $"{who},{Done},{parts[2]},{own.GetNowRecordNO()}"));
                if (parts[2] == ByItem) Hud?.PayAndRise();
                else Hud?.Rise();
                break;
            case Done:
                Hud?.UnRegisterRebornPlayerList(who);
                bool hasPlace = parts.Length > 5;
                Varno.Game.Controls.InputStorage.Instance.SetInputRecordNO(who, Whole(parts[hasPlace ? 5 : 3]));
                Bus.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, who, hasPlace, hasPlace ? Number(parts[3]) : 0f, hasPlace ? Number(parts[4]) : 0f);
                break;
        }
    }

    /// <summary>The host's stage is over; without a result it is lost for all who lie on the ground.</summary>
    private void End(StageResult? result)
    {
        if (result is null)
        {
            if (!StageUpdate.bIsHost) Hud?.ShowStageLostByContinueRoot();
        }
        else if (result == StageResult.Win && StageUpdate.GetMainPlayerVC() is not null)
        {
            stage.GoOn();
            Bus.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        }
        else
        {
            Room.bIsReConnect = false;
            stage.PauseCommonOut(true);
        }
    }

    /// <summary>Who has won is told from the host's side.</summary>
    private static void Decide(int team, int winType, bool isSeason)
    {
        if (winType != BattleInfoUI.Drawn && team != Room.GetMainPlayerTeam()) winType = 1 - winType;
        StageSyncManager.Instance.SendStageEndAndOpenPvpEndUI(winType, isSeason, null);
    }

    /// <summary>Somebody gives up. A script still needs his hero; then he goes.</summary>
    private IEnumerator<Wait?> SendAway(VarnoCharacter gone)
    {
        while (stage.nRunStageCtrlCount > 0)
        {
            if (gone.IsDead()) Bus.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, gone.sNetSerialID, false, 0f, 0f);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        if (!EngineObject.Exists(gone)) yield break;
        Bus.NotifyEvent(EventManager.ID.STAGE_PLAYER_DESTROY_ED, gone, true);
        gone.refRideBaseObj?.LosePilot();
        gone.RemovePlayerObjInfoBar();
        gone.SetActiveFalse();
    }

    private static void LetOut(string who, bool isIn)
    {
        Room.SetPlayerInGame(who, isIn);
        if (!isIn && StageUpdate.GetPlayerByID(who) is { } hero) Hud?.RemoveVarnoCharacter(hero);
    }
}
