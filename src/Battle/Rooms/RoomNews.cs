using System.Globalization;

namespace Varno.Battle;

/// <summary>Does in this device's stage what others tell of theirs: hits, shots, what foes and pets begin, buffs and sounds.</summary>
internal static class RoomNews
{
    private const int MostKept = 1000;
    /// <summary>No honest hit pushes anybody harder.</summary>
    private const float HardestPush = 25;
    private enum Binary : byte { Tick = 1, Death, Setting }

    private static string Me => GameServerService.Instance.PlayerIdentify;

    // What travels as bytes: everything that players do themselves.

    public static void HearBytes(byte[] bytes)
    {
        if (!StageUpdate.gbIsNetGame || StageUpdate.Running is not { } stage || bytes.Length == 0) return;
        using var reader = new BinaryReader(new MemoryStream(bytes));
        try { Hear(reader); }
        catch (Exception e) { stage.Reject("what a player does", e); }
    }

    private static void Hear(BinaryReader reader)
    {
        var kind = (Binary)reader.ReadByte();
        string player = reader.ReadExString();
        switch (kind)
        {
            case Binary.Tick:
                if (!StageUpdate.bWaitReconnect && player != Me) Fight.Now.Room.Hear(player, reader);
                break;
            case Binary.Death:
                string killer = reader.ReadExString(), name = reader.ReadExString();
                VarnoBattleServerManager.Instance.ShowPvpReport(killer, name, player);
                if (player != Me) Fight.Now.Room.Fell(player);
                break;
            case Binary.Setting:
                if (player != Me && JsonHelper.TryDeserialize(reader.ReadExString(), out Setting? setting)) Fight.Now.Room.Learn(player, setting);
                break;
        }
    }

    // What travels as texts.

    /// <summary>A hit that somebody else has worked out. While his shot still flies here, it waits until that arrives or has flown past.</summary>
    public static void Hit(string sIDKey, int nKey1, string smsg)
    {
        if (StageUpdate.bWaitReconnect || !JsonHelper.TryDeserialize(smsg, out BulletBase.DmgStack? hit)) return;
        StageObjBase? target = StageUpdate.GetSOBByNetSerialID(hit.sPlayerID);
        if (target is { Hp: < 1 }) return;
        bool isDuel = StageRun.Current.IsPvp;
        if (isDuel && target is VarnoCharacter { IsLocalPlayer: true } own && StageUpdate.Speaker is { } rival) LandOnOwn(hit, own, rival);
        else if (isDuel || MayHit(hit, target)) Land(hit, target);
    }

    /// <summary>What a rival's hit takes from this player's hero counts as far as it can be, and not too soon. If anything is left out the others hear how he stands.</summary>
    private static void LandOnOwn(BulletBase.DmgStack hit, VarnoCharacter hero, string rival)
    {
        StageUpdate stage = StageUpdate.Running!;
        double delay = Fight.Now.HitLimit.Delay(hit, rival, hero, out bool isDoubted);
        int life = hero.Death.Rises;
        stage.Events.IsDoubted |= isDoubted;
        if (delay == 0) Land(hit, hero);
        else if (delay > 0) stage.StartRoutine(LandLater());

        IEnumerator<Wait?> LandLater()
        {
            yield return Wait.RealSeconds((float)delay);
            if (EngineObject.Exists(hero) && hero.Hp > 0 && hero.Death.Rises == life) Land(hit, hero);
        }
    }

    private static void Land(BulletBase.DmgStack hit, StageObjBase? target)
    {
        VarnoCharacter? shooter = StageUpdate.GetPlayerByID(hit.sShotPlayerID);
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        if (hit.nDmg > 0 && shooter is not null && hit.sShotPlayerID != hit.sPlayerID) Merits.Count(target, hit);
        if (target is null) return;
        // Two may strike the last blow, each in his own game. The first one counts, also while it still waits for its shot here.
        if (hit.nEndHP < 1 && shooter is not null && !target.bIsNpcCpy && !target.listDmgStack.Exists(static one => one is { nDmg: > 0, nEndHP: < 1 }))
        {
            if (target is EnemyControllerBase) room.AddPlayerKillEnemyNum(hit.sShotPlayerID);
            else if (target is VarnoCharacter) room.AddPlayerKillNum(hit.sShotPlayerID);
        }
        bool isShot = hit.nRecordID != 0 && (hit.nNetID != 0 || target is not VarnoCharacter) && (shooter is null || shooter.GetNowRecordNO() >= hit.nRecordID);
        int at = isShot ? StageUpdate.NowHasBullet(hit.nRecordID, hit.nNetID) : -1;
        if (at >= 0 && Fight.Now.Bullets[at] is not CollideBullet and { GetBulletData.n_ROLLBACK: 0 }) target.listDmgStack.Add(hit);
        else target.RunDmgStack(hit);
    }

    /// <summary>Among friends a player alone says what hurts his hero. Whoever has worked it out for him, because he was silent, learns how he stands.</summary>
    private static bool MayHit(BulletBase.DmgStack hit, StageObjBase? target)
    {
        if (target is not VarnoCharacter hero)
        {
            // Who leads heals foes, and works out what they do to rides and companions.
            if (target is null || StageUpdate.IsHostSpeaking) return true;
            if (target is not EnemyControllerBase) return hit.nDmg <= 0;
            hit.nHealHP = Math.Min(hit.nHealHP, target.HealHp);
            // Small foes are pushed along the floor, and nobody moves a Warden.
            hit.vHitBack = target is EnemyControllerBase { EnemyData.n_TYPE: 0 } ? new(Math.Clamp(hit.vHitBack.X, -HardestPush, HardestPush), 0, 0) : default;
            return true;
        }
        if (hit.nDmg <= 0 || StageUpdate.SpeaksFor(hero)) return true;
        if (hero.IsLocalPlayer) StageUpdate.Running!.Events.IsDoubted = true;
        return false;
    }

    /// <summary>What a foe begins. In the middle of a script it obeys that, and decides anew; whom it means it hears all the same.</summary>
    public static void FoeActs(string sIDKey, int nKey1, string smsg)
    {
        if (StageUpdate.Running is not { } stage || Act.Read(smsg) is not { } act || Fight.Now.Foes.FindLast(e => e.mEnemy?.sNetSerialID == act.Who)?.mEnemy is not { } foe) return;
        if (!StageUpdate.IsHostSpeaking && !foe.IsForAll(act.Status)) return;
        if (stage.nRunStageCtrlCount == 0 || act.Status == PhasedEnemy.Means) foe.UpdateStatus(act.Status, act.More, null);
        else foe.bWaitNetStatus = false;
    }

    public static void PetActs(string sIDKey, int nKey1, string smsg)
    {
        if (IsCatchingUp || Act.Read(smsg) is not { } act || Fight.Now.Others.FindLast(o => o.sNetSerialID == act.Who) is not { } pet) return;
        if (pet is not PetControllerBase { Owner: var owner } || StageUpdate.SpeaksFor(owner)) pet.UpdateStatus(act.Status, act.More, null);
    }

    public static void ShotActs(string sIDKey, int nKey1, string smsg)
    {
        if (!IsCatchingUp && Act.Read(smsg) is { } act) Fight.Now.SyncBullets.FindLast(b => b.sNetSerialID == act.Who)?.SyncStatus(act.Status, act.More);
    }

    private static bool IsCatchingUp => StageUpdate.bWaitReconnect && StageUpdate.Running is { nRunStageCtrlCount: > 0 };

    /// <summary>Who begins what, and whatever else belongs to it.</summary>
    private readonly record struct Act(string Who, int Status, string More)
    {
        public static Act? Read(string text) =>
            text.Split(',', 3) is [var who, var status, var more] && int.TryParse(status, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int n) ? new(who, n, more) : null;
    }

    /// <summary>Something has changed on one fighter.</summary>
    public static void StatusChanges(string sIDKey, int nKey1, string smsg)
    {
        if (BuffMessages.Hear(nKey1, smsg)) return;
        switch ((FighterWord)nKey1)
        {
            case FighterWord.Shot:
                if (JsonHelper.TryDeserialize(smsg, out BulletBase.NetBulletData? shot)) Shot(shot);
                return;
            case FighterWord.Kept:
                // What his own hero has spent a player knows best.
                if (smsg.StartsWith(Me + ",", StringComparison.Ordinal)) return;
                List<string> kept = StageRun.Current.Results;
                if (kept.Count >= MostKept) kept.RemoveAt(0);
                kept.Add(smsg);
                return;
        }
        string[] parts = smsg.Split(',');
        if (StageUpdate.GetSOBByNetSerialID(parts[0]) is not { } who) return;
        switch ((FighterWord)nKey1)
        {
            case FighterWord.Pet when who is VarnoCharacter { Control: { } control } hero && parts.Length is 3 or 6 && StageUpdate.SpeaksFor(hero): CallPet(hero, control, parts); break;
            case FighterWord.AsksOthers: who.SceneObject.Get<StageOutDead>()?.CheckCountDown(); break;
            case FighterWord.IsSeen: who.SceneObject.Get<StageOutDead>()?.ReSetCountDown(); break;
            case FighterWord.Sound when parts.Length == 3: who.PlaySE(parts[1], parts[2]); break;
            case FighterWord.Caught when who is PhasedEnemy foe && parts.Length == 7 && StageUpdate.GetPlayerByID(parts[1]) is { } hero && StageUpdate.SpeaksFor(hero):
                int[] moment = [.. parts.Skip(2).Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out int n) ? n : -1)];
                foe.HearCaught(hero, moment[0], moment[1], moment[2], new(moment[3], moment[4], 0));
                break;
            case FighterWord.Freed when who is PhasedEnemy foe && parts.Length == 3 && int.TryParse(parts[2], CultureInfo.InvariantCulture, out int hand) && StageUpdate.GetPlayerByID(parts[1]) is { } hero && StageUpdate.SpeaksFor(hero): foe.HearFreed(hero, hand); break;
            case FighterWord.Look when parts.Length == 2: FxManager.Instance.Play(parts[1], who.AimPosition, Quaternion.Identity); break;
        }
    }

    /// <summary>Somebody is in a foe's hand, since it was there in that phase of a status.</summary>
    public static void TellCaught(VarnoCharacter hero, PhasedEnemy foe, int hand, int status, int phase) =>
        StageUpdate.Tell(FighterWord.Caught, string.Create(CultureInfo.InvariantCulture, $"{foe.sNetSerialID},{hero.sNetSerialID},{hand},{status},{phase},{foe.Controller.LogicPosition.x},{foe.Controller.LogicPosition.y}"), evenAsGuest: true);

    public static void TellFreed(VarnoCharacter hero, PhasedEnemy foe, int hand) =>
        StageUpdate.Tell(FighterWord.Freed, string.Create(CultureInfo.InvariantCulture, $"{foe.sNetSerialID},{hero.sNetSerialID},{hand}"), evenAsGuest: true);

    /// <summary>Others see the companion, too. Its number tells it apart everywhere; one that comes to a place of its own has that as well.</summary>
    public static void TellPet(VarnoCharacter hero, int pet, int number, Vector3? at)
    {
        string where = at is { } place ? string.Create(CultureInfo.InvariantCulture, $",{place.X},{place.Y},{place.Z}") : "";
        StageUpdate.Tell(FighterWord.Pet, $"{hero.sNetSerialID},{pet},{number}{where}", evenAsGuest: true);
    }

    private static void CallPet(VarnoCharacter hero, CharacterControlBase control, string[] parts)
    {
        float[] n = [.. parts.Skip(1).Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out float value) ? value : 0)];
        control.CallPet((int)n[0], true, (int)n[1], n.Length == 2 ? null : Here(hero, new(n[2], n[3], n[4])));
    }

    /// <summary>Somebody's hero has fired: foes do so by themselves everywhere. Whoever follows his player's records does it when he comes to that moment.</summary>
    private static void Shot(BulletBase.NetBulletData shot)
    {
        if (StageUpdate.GetPlayerByID(shot.sNetSerialID) is not { IsLocalPlayer: false } shooter || !StageUpdate.SpeaksFor(shooter)) return;
        if (shooter is VarnoNetCharacter hero && hero.GetNowRecordNO() < shot.nRecordNO) hero.AddBulletToUpdateShot(shot);
        else Shoot(shooter, shot);
    }

    /// <summary>Fires it here, too, with the values that it had there.</summary>
    public static void Shoot(VarnoCharacter shooter, BulletBase.NetBulletData shot)
    {
        if (RowOf(shot) is not { } row || BulletBase.Take(row) is not { } bullet) return;
        var status = new WeaponStatus
        {
            nHP = shot.nHP, nATK = shot.nATK, nZOR = shot.nZOR, nHIT = shot.nHIT, nWeaponCheck = shot.nWeaponCheck, nWeaponType = shot.nWeaponType,
            nZorDmgPercent = shot.nZorDmgPercent, nReduceBlockPercent = shot.nReduceBlockPercent,
        };
        var buffs = new PerBuffManager.BuffStatus(shooter.selfBuffManager)
        {
            fAtkDmgPercent = shot.fAtkDmgPercent, fZorPercent = shot.fZorPercent, fZorDmgPercent = shot.fZorDmgPercent, fMissPercent = shot.fMissPercent,
        };
        bullet.UpdateBulletData(row, shooter.GetSOBName(), shot.nRecordNO, shot.nBulletID, shot.nDirect);
        bullet.SetBulletAtk(status, buffs);
        IAimTarget? target = shot.sTargerNetID.Length > 0 ? StageUpdate.GetSOBByNetSerialID(shot.sTargerNetID) : null;
        Vector3 from = Here(shooter, shot.vPos);
        if (Point(shooter.Transform, shot.sShotTransPath) is { } muzzle)
        {
            // His hand may have moved on since then. Not every shot begins in it.
            Vector3 back = from - muzzle.Position;
            bullet.Active(muzzle, shot.vShotDir, shooter.TargetMask, target);
            bullet.Transform.Position += back;
        }
        else bullet.Active(from, shot.vShotDir, shooter.TargetMask, target);
    }

    /// <summary>Where that place beside a friend is in this stage, whose lifts may be higher or lower.</summary>
    private static Vector3 Here(VarnoCharacter hero, Vector3 there) => hero is VarnoNetCharacter { Lifted: var way } ? there + way : there;

    private static Transform? Point(Transform hero, string path) => path switch { "" => null, "root" => hero, _ => hero.Find(path) };

    /// <summary>The table's row, as the shooter's passives had changed it.</summary>
    private static SKILL_TABLE? RowOf(BulletBase.NetBulletData shot) =>
        Data.SKILL_TABLE_DICT.TryGetValue(shot.nSkillID, out SKILL_TABLE? row) ? NetDiffDataPacker.Unpack(shot.tNetSkillTable, row) : null;
}
