using System.Globalization;

namespace Varno.Battle;

/// <summary>How a battle stands, as the host tells it to somebody who was away.</summary>
public sealed partial class StageSyncEventClass
{
    /// <summary>What a part of it is about; the numbers travel.</summary>
    private enum Part { Players, Time, Members, Season, End, Foes, Kept }

    /// <summary>Seconds between two signs that the host has heard but is busy.</summary>
    private const float BusySign = 0.8f;

    /// <summary>A hero as he stands.</summary>
    public sealed class SyncVCData
    {
        public string sPlayerID = "";
        public Vector3 tVcPos;
        public int nLookDir, nHP, nRecord, nCharID, WeaponCurrent, nMeasureNow;
        public bool bUsePassiveskill;
        public int HealHp, DmgHp;
        public List<BuffRecord> listSyncBuff = [];
    }

    private static void Tell(string who, Part part, string text) => Tell(STAGE_EVENT.State, string.Create(CultureInfo.InvariantCulture, $"{who},{(int)part}{text}"), evenAsGuest: false);

    // The host.

    private IEnumerator<Wait?> TellState(string who)
    {
        if (!StageUpdate.bIsHost) yield break;
        if (stage.IsEnd)
        {
            if (Room.IsPvp) yield break;
            TellMembers(who);
            Tell(STAGE_EVENT.StageLost, string.Create(CultureInfo.InvariantCulture, $"{Me},{(int)StageHelper.Instance.eLastStageResult}"));
            yield break;
        }
        while (!Room.ListMemberInfo.TrueForAll(m => !m.bInGame || StageUpdate.GetPlayerByID(m.PlayerId) is not null)) yield return null;
        for (float since = 0; StageUpdate.bIsHost && stage.nRunStageCtrlCount > 0; since += GameTime.Delta)
        {
            if (since >= BusySign)
            {
                Tell(STAGE_EVENT.HostIsBusy, Me);
                since = 0;
            }
            yield return null;
        }
        if (!StageUpdate.bIsHost) yield break;
        foreach (StageSLBase thing in Scenes.FindAll<StageSLBase>(includeOff: true).Where(t => t.sSyncID.Length > 0).OrderBy(t => t.sSyncID, StringComparer.Create(CultureInfo.InvariantCulture, CompareOptions.NumericOrdering))) thing.SyncNowStatus();
        Tell(who, Part.Foes, Foes());
        if (StageUpdate.GetMainPlayerVC() is { } hero) stage.Locks.CloseAgain(hero, here: false);
        Hud?.ReStageCountDownTime();
        Hud?.ReSendSyncFlagScore();
        Tell(who, Part.Kept, "," + JsonHelper.Serialize(StageRun.Current.Results));
        Tell(who, Part.Players, "," + JsonHelper.Serialize(Fight.Now.Players.ConvertAll(Of)));
        Tell(who, Part.Time, string.Create(CultureInfo.InvariantCulture, $",{stage.fStageUseTime}"));
        TellResults(who, Data.STAGE_TABLE_DICT.TryGetValue(StageHelper.Instance.nLastStageID, out STAGE_TABLE? row) && StageEntry.IsSeason(row));
        UI.Find(RoomScreens.DuelBar)?.SyncPlayerLife();
        Tell(who, Part.End, "");
    }

    /// <summary>The stage is over, and has taken as long for everybody as for the host.</summary>
    internal void TellTime()
    {
        foreach (Raw_MemberInfo member in Room.ListMemberInfo)
            if (member.PlayerId != Me) Tell(member.PlayerId, Part.Time, string.Create(CultureInfo.InvariantCulture, $",{stage.fStageUseTime},1"));
    }

    /// <summary>That time has come from the host.</summary>
    internal bool KnowsTime { get; private set; }

    /// <summary>How everybody has fought.</summary>
    internal void TellResults(string who, bool isSeason)
    {
        TellMembers(who);
        if (isSeason) Tell(who, Part.Season, "," + Room.WriteSeason());
    }

    private static void TellMembers(string who) => Tell(who, Part.Members, string.Concat(Room.ListMemberInfo.Select(m =>
        string.Create(CultureInfo.InvariantCulture, $",{m.PlayerId},{m.nKillNum},{m.nKillEnemyNum},{m.nLifePercent},{m.nScore},{m.nNowCharacterID},{m.nALLDMG}"))));

    private static SyncVCData Of(VarnoCharacter hero) => new()
    {
        sPlayerID = hero.sPlayerID, tVcPos = hero.Controller.LogicPosition.vec3, nLookDir = (int)hero.direction, nHP = hero.Hp, nRecord = hero.GetNowRecordNO(), nCharID = hero.CharacterID,
        WeaponCurrent = hero.WeaponCurrent, nMeasureNow = hero.selfBuffManager.nMeasureNow, bUsePassiveskill = hero.tRefPassiveskill?.bUsePassiveskill ?? false,
        HealHp = hero.HealHp, DmgHp = hero.DmgHp, listSyncBuff = [.. hero.selfBuffManager.listBuffs],
    };

    /// <summary>Foes that come from something other than an event of the stage, which tells of its own.</summary>
    private static string Foes()
    {
        StageUpdate.EnemyCtrlID[] foes = [.. Fight.Now.Foes.Where(IsShared)];
        return string.Create(CultureInfo.InvariantCulture, $",{foes.Length}") + string.Concat(foes.Select(entry =>
        {
            EnemyControllerBase foe = entry.mEnemy!;
            Vector3 at = foe.Controller.LogicPosition.vec3;
            string parts = string.Concat((foe.PartHp ?? []).Select(hp => string.Create(CultureInfo.InvariantCulture, $",{hp}")));
            return string.Create(CultureInfo.InvariantCulture, $",{foe.sNetSerialID},{foe.EnemyID},{entry.nEnemyBitParam},{entry.nSCEID},{entry.fSetAimRange:0.000},{entry.fSetAimRangeY:0.000},{entry.fSetOffsetX:0.000},{entry.fSetOffsetY:0.000},{at.X},{at.Y},{foe.Hp},{foe.HealHp},{foe.DmgHp},{(int)foe.direction},{foe.PartHp?.Length ?? 0}{parts}");
        }));
    }

    private static bool IsShared(StageUpdate.EnemyCtrlID entry) => entry.mEnemy is not null && ((StageUpdate.EnemyCtrlID.Marks)entry.nEnemyBitParam & StageUpdate.EnemyCtrlID.Marks.NetSync) != 0;

    // The one who was away.

    private void TakeState(string who, string[] parts, string all)
    {
        if (who != Me) return;
        var part = (Part)Whole(parts[1]);
        string text = all.Split(',', 3) is [_, _, var rest] ? rest : "";
        if (part == Part.Time)
        {
            stage.fStageUseTime = Number(parts[2]);
            if (parts.Length > 3) (stage.gbAddStageUseTime, KnowsTime) = (false, true);
            return;
        }
        stage.StopWaiting();
        switch (part)
        {
            case Part.Players when JsonHelper.TryDeserialize(text, out List<SyncVCData>? heroes): heroes.ForEach(Put); break;
            case Part.Members: Room.TakeResults(parts.AsSpan(2)); break;
            case Part.Season: Room.ReadSeason(text); break;
            case Part.Foes: TakeFoes(parts); break;
            case Part.Kept when JsonHelper.TryDeserialize(text, out List<string>? kept):
                StageRun.Current.Results.Clear();
                StageRun.Current.Results.AddRange(kept);
                break;
            case Part.End:
                Room.bIsReConnect = false;
                stage.GoOn();
                break;
        }
    }

    private static void Put(SyncVCData told)
    {
        InputStorage.Instance.GetInputInfo(told.sPlayerID).nRecordNO = told.nRecord;
        VarnoCharacter? hero = StageUpdate.GetPlayerByID(told.sPlayerID);
        if (hero is not null && hero.CharacterID != told.nCharID)
        {
            hero.PlayerDead(true);
            hero = null;
        }
        if (hero is null)
        {
            Bus.NotifyEvent(EventManager.ID.STAGE_GENERATE_PVE_PLAYER, new EventManager.StageGeneratePlayer
            {
                nMode = 1, sPlayerID = told.sPlayerID, vPos = told.tVcPos, nHP = told.nHP, nCharacterID = told.nCharID, WeaponCurrent = told.WeaponCurrent, bLookDir = told.nLookDir == -1,
                nMeasureNow = told.nMeasureNow, bUsePassiveskill = told.bUsePassiveskill, HealHp = told.HealHp, DmgHp = told.DmgHp,
            });
            return;
        }
        hero.Controller.SetLogicPosition(new(told.tVcPos));
        hero.vLastMovePt = told.tVcPos;
        if (hero.WeaponCurrent != told.WeaponCurrent) hero.PlayerPressSelectCB();
        if (hero.Hp < 1 && told.nHP >= 1) Bus.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, told.sPlayerID, false, 0f, 0f);
        else if (hero.Hp >= 1 && told.nHP < 1) hero.PlayerDead(false);
        if (told.nHP >= 1)
        {
            hero.selfBuffManager.AddMeasure(told.nMeasureNow - hero.selfBuffManager.nMeasureNow, false);
            hero.selfBuffManager.SyncByNetBuff([.. told.listSyncBuff.Select(PerBuff.Of)], true);
            if (hero.tRefPassiveskill is { } passives && passives.bUsePassiveskill != told.bUsePassiveskill) hero.PlayerPressChip();
        }
        hero.TakeHealth(told.nHP, told.HealHp, told.DmgHp);
        if (told.sPlayerID != Me) (hero as VarnoNetCharacter)?.ClearCommandQueue();
    }

    private static void TakeFoes(string[] parts)
    {
        const int Fields = 15;
        List<StageUpdate.EnemyCtrlID> left = Fight.Now.Foes.FindAll(IsShared);
        for (int at = 3, count = Whole(parts[2]); count > 0; count--)
        {
            string[] f = parts[at..(at + Fields)];
            int hits = Whole(f[14]);
            EnemyControllerBase? foe = left.Find(e => e.mEnemy!.sNetSerialID == f[0])?.mEnemy;
            bool isNew = foe is null;
            foe ??= StageUpdate.StageSpawnEnemy(Whole(f[1]), f[0], Whole(f[2]), Whole(f[3]), Number(f[4]), Number(f[5]), Number(f[6]), Number(f[7]));
            if (foe is not null)
            {
                left.RemoveAll(e => e.mEnemy == foe);
                foe.SetPositionAndRotation(new(Number(f[8]), Number(f[9]), 0), f[13] != "1");
                foe.TakeHealth(Whole(f[10]), Whole(f[11]), Whole(f[12]), parts.AsSpan(at + Fields, hits));
                if (isNew) foe.SetActive(true);
            }
            at += Fields + hits;
        }
        foreach (StageUpdate.EnemyCtrlID gone in left) gone.mEnemy!.Kill();
    }
}
