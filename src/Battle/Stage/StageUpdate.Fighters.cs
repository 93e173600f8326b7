namespace Varno.Battle;

/// <summary>Who is in the stage: comes, is found, and goes.</summary>
public sealed partial class StageUpdate
{
    private bool _hasPlayer;
    private Routine? _bossCheck;

    /// <summary>A foe as the stage keeps it.</summary>
    public sealed class EnemyCtrlID
    {
        [Flags] public enum Marks { None = 0, ShowHint = 1, BossHint = 2, StaysUp = 4, DiesQuietly = 8, Joined = 16 }

        public EnemyControllerBase? mEnemy;
        public int nEnemyBitParam, nSCEID;
    }

    private static string Me => GameServerService.Instance.PlayerIdentify;

    /// <summary>A hero has arrived, or has come back to life.</summary>
    private void RegisterPlayer(VarnoCharacter player)
    {
        AddOnce(Fight.Now.Players, player);
        if (player.sPlayerID == Me) nReBornCount++;
        player.SceneObject.GetOrAdd<LockRangeObj>();
        if (player.sPlayerID == Me && !_hasPlayer)
        {
            _hasPlayer = true;
            StartRoutine(BringPad());
            if (bIsHost) BattleInfoUI.Instance?.ShowStageCountDownTime(0);
        }
        if (player.Hp > 0) StageResManager.CreateHpBarToPlayer(player);
        if (Row is { } row && StageEntry.IsSeason(row)) player.Death.Protect();
        if (player.SceneObject.Layer != VarnoLayerManager.Instance.PvpPlayerLayer && (player.IsLocalPlayer || !player.bIsNpcCpy)) BattleInfoUI.Instance?.AddVarnoCharacter(player);
        player.SceneObject.IsOn = true;
        Fight.Now.Room.Arrived(player);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_UPDATE_PLAYER_LIST);
    }

    /// <summary>A hero's arrival fills a frame; the pad has the next one.</summary>
    private IEnumerator<Wait?> BringPad()
    {
        yield return null;
        InputManager.Instance.LoadVirtualPad(1, false, ShowButtons);
    }

    private void ShowButtons(object? made)
    {
        if (made is not VirtualPadSystem pad) return;
        for (int i = 0; i < 5; i++) pad.GetButton(ButtonId.SHOOT + i)?.SceneObject.IsOn = (nBtnStatus & 1 << i) != 0;
    }

    /// <summary>Shoot, jump, dash and the two skills have a bit each; only those that are set are seen on the pad.</summary>
    internal void SwitchButtons(int bits)
    {
        nBtnStatus = bits;
        ShowButtons(InputManager.Instance.VirtualPadSystem);
    }

    private void UnRegisterPlayer(VarnoCharacter player, bool leaves)
    {
        // Whose next hero is on his way keeps his panel, which is dark until then.
        if (leaves && Fight.Now.Players.Remove(player) && !AwaitsHero(player.sPlayerID)) BattleInfoUI.Instance?.RemoveVarnoCharacter(player);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_UPDATE_PLAYER_LIST);
        if (leaves) return;
        if (IsFlagFight) StartRoutine(Fight.Now.Room.Rise(player, VarnoConst.PVP_3VS3_CONTINUE_TIME, VarnoConst.PVP_1VS1_CONTINUE_TIME));
        else if (player.sPlayerID == Me) AskToContinue();
    }

    public static VarnoCharacter? GetPlayerByID(string playerid)
    {
        foreach (VarnoCharacter player in Fight.Now.Players)
            if (player.sPlayerID == playerid) return player;
        return null;
    }

    /// <summary>The local player's hero; none outside a stage.</summary>
    public static VarnoCharacter? GetMainPlayerVC() => GetPlayerByID(Me);
    public static Transform? GetMainPlayerTrans() => GetMainPlayerVC()?.Transform;

    /// <summary>The nearest hero who lives and can be aimed at. The range is a square of thousandths; 0 means any.</summary>
    /// <param name="has">Whom somebody fights there already: another one has to be clearly nearer.</param>
    public static VarnoCharacter? GetNearestPlayerByVintPos(VInt3 tPos, long nMaxRange, VarnoCharacter? has = null)
    {
        VarnoCharacter? best = null;
        long distance = nMaxRange == 0 ? long.MaxValue : nMaxRange;
        foreach (VarnoCharacter player in Fight.Now.Players)
        {
            if (player.Hp < 1 || !player.AllowAutoAim) continue;
            long way = (player.Legs.LogicPosition - tPos).sqrMagnitudeLong;
            if (player == has && Math.Max(0, Math.Sqrt(way) - 1000 * EnemyAutoAimSystem.Clearly) is var less) way = (long)(less * less);
            if (way < distance) (best, distance) = (player, way);
        }
        return best;
    }

    /// <summary>Nobody is left who could go on. Whoever is away doesn't count.</summary>
    public static bool IsAllPlayerDead(bool bUseCheckHP)
    {
        foreach (VarnoCharacter player in Fight.Now.Players)
        {
            if (player.bIsNpcCpy || gbIsNetGame && !VarnoBattleServerManager.Instance.CheckPlayerIsInGame(player.sPlayerID)) continue;
            if (!(bUseCheckHP ? player.HasFallen : player.IsDead())) return false;
        }
        return true;
    }

    /// <summary>Brings a foe of a group into the stage, still off: place it, then switch it on.</summary>
    public static EnemyControllerBase? StageSpawnEnemy(int nMobGroupID, string sNetSyncID, int nBitParam = 0, int nSCEID = 0)
    {
        EnemyControllerBase? foe = StageResManager.CreateEnemy(nMobGroupID);
        if (foe is not null) Add(foe, sNetSyncID, nBitParam, nSCEID);
        return foe;
    }

    /// <summary>The same for a row; it leaves the list by itself when it dies.</summary>
    public static EnemyControllerBase? StageSpawnEnemyByMob(MOB_TABLE mob, string sNetSyncID)
    {
        EnemyControllerBase? foe = StageResManager.CreateEnemyByMob(mob);
        if (foe is null) return null;
        Add(foe, sNetSyncID, 0, 0);
        foe.HurtActions += StageHurtCB;
        return foe;
    }

    private static void Add(EnemyControllerBase foe, string id, int marks, int script)
    {
        foe.sNetSerialID = id;
        // Whoever comes out of a pool may have gone there without calling what was tied to his end.
        StageObjParam known = foe.SceneObject.GetOrAdd<StageObjParam>();
        (known.nSCEID, known.nEventID) = (script, 0);
        foe.DisableMoveFall = ((EnemyCtrlID.Marks)marks & EnemyCtrlID.Marks.StaysUp) != 0;
        foe.bDeadShock = ((EnemyCtrlID.Marks)marks & EnemyCtrlID.Marks.DiesQuietly) == 0;
        Fight.Now.Foes.Add(new() { mEnemy = foe, nEnemyBitParam = marks, nSCEID = script });
        if (IsGreat(foe) && BattleInfoUI.Instance is { } hud) hud.IsBossAppear = true;
    }

    private static bool IsGreat(EnemyControllerBase? foe) => !gbRegisterPvpPlayer && foe?.EnemyData is { } row && Tables.IsBossSP(row);

    private static void StageHurtCB(StageObjBase who)
    {
        if (who.Hp > 0) return;
        if (who is EnemyControllerBase foe) RemoveEnemy(foe);
        who.HurtActions -= StageHurtCB;
    }

    public static void RemoveEnemy(EnemyControllerBase enemy)
    {
        int at = Fight.Now.Foes.FindIndex(e => ReferenceEquals(e.mEnemy, enemy));
        if (at < 0) return;
        Fight.Now.Foes.RemoveAt(at);
        if (!IsGreat(enemy) || BattleInfoUI.Instance is not { IsBossAppear: true } || Running is not { } stage) return;
        stage.StopRoutine(stage._bossCheck);
        stage._bossCheck = stage.StartRoutine(stage.ForgetBoss());
    }

    /// <summary>A while after a boss has fallen the stage goes on as without one, unless there is another.</summary>
    private IEnumerator<Wait?> ForgetBoss()
    {
        yield return Wait.For(WaitGamePauseProcessTime(6));
        while (nRunStageCtrlCount > 0) yield return null;
        if (BattleInfoUI.Instance is { } hud) hud.IsBossAppear = Fight.Now.Foes.Exists(e => IsGreat(e.mEnemy));
        _bossCheck = null;
    }

    /// <summary>Whoever carries that number in a script: a foe, or else a hero.</summary>
    public static void GetObjBySCEID(int nSCEID, out EnemyControllerBase? enemy, out VarnoCharacter? player)
    {
        (enemy, player) = (null, null);
        if (nSCEID == 0) return;
        enemy = Fight.Now.Foes.Find(e => e.nSCEID == nSCEID)?.mEnemy;
        if (enemy is not null) return;
        player = Fight.Now.Players.Find(p => p.SceneObject.Get<StageObjParam>()?.nSCEID == nSCEID);
        if (player is not null) return;
        StageObjParam? other = Array.Find(Scenes.FindAll<StageObjParam>(), p => p.nSCEID == nSCEID);
        (enemy, player) = (other?.SceneObject.Get<EnemyControllerBase>(), other?.SceneObject.Get<VarnoCharacter>());
    }

    /// <summary>Whoever has that number among all players: a foe, a hero or anything else that fights.</summary>
    public static StageObjBase? GetSOBByNetSerialID(string id)
    {
        foreach (EnemyCtrlID foe in Fight.Now.Foes)
            if (foe.mEnemy?.sNetSerialID == id) return foe.mEnemy;
        foreach (VarnoCharacter player in Fight.Now.Players)
            if (player.sNetSerialID == id) return player;
        foreach (StageObjBase other in Fight.Now.Others)
            if (other.sNetSerialID == id) return other;
        return null;
    }

    public static void RegisterStageObjBase(StageObjBase o) => AddOnce(Fight.Now.Others, o);
    public static void UnRegisterStageObjBase(StageObjBase o) => Fight.Now.Others.Remove(o);
    public static void RegisterSyncBullet(SyncBullet b) => AddOnce(Fight.Now.SyncBullets, b);
    public static void UnRegisterSyncBullet(SyncBullet b) => Fight.Now.SyncBullets.Remove(b);

    private void RegisterBullet(BulletBase bullet) => AddOnce(Fight.Now.Bullets, bullet);

    /// <summary>A shot has ended: its shooter's passives hear of it, and hits that waited for it count now.</summary>
    private void UnRegisterBullet(BulletBase bullet)
    {
        if (bullet.refPBMShooter?.SOB is { } shooter && Exists(shooter) && (shooter is EnemyControllerBase ? bIsHost : shooter.sNetSerialID == Me))
            bullet.refPSShooter?.BulletEndTrigger(bullet, bullet.refPBMShooter, bullet.CreateBulletDetail);
        Fight.Now.Bullets.Remove(bullet);
        for (int i = Fight.Now.Foes.Count - 1; i >= 0; i--) Fight.Now.Foes[i].mEnemy?.CheckDmgStack(bullet.nRecordID, bullet.nNetID);
        for (int i = Fight.Now.Players.Count - 1; i >= 0; i--) Fight.Now.Players[i].CheckDmgStack(bullet.nRecordID, bullet.nNetID);
    }

    /// <summary>Where a shot of those numbers stands among the live ones; -1 for none.</summary>
    public static int NowHasBullet(int nRecordID, int nNetID) => Fight.Now.Bullets.FindLastIndex(b => b.nRecordID == nRecordID && b.nNetID == nNetID);

    /// <summary>Ends every shot.</summary>
    public static void BackAllBullet()
    {
        for (int i = Fight.Now.Bullets.Count - 1; i >= 0; i--)
            if (i < Fight.Now.Bullets.Count) Fight.Now.Bullets[i].BackToPool();
    }
}
