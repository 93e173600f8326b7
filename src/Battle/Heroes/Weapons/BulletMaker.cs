namespace Varno.Battle;

/// <summary>Makes a bullet of a hero's shot, and tells the other players of a shared battle.</summary>
internal static class BulletMaker
{
    private const int Weapons = 4 | 8, ThroughWalls = 1, HitsHeroes = 3;

    public static void Make(VarnoCharacter hero, in BulletDetails shot)
    {
        SKILL_TABLE row = shot.bulletData;
        // Against other players nobody shoots with the muzzle inside a wall.
        bool needsSight = StageUpdate.gbRegisterPvpPlayer && ((shot.refWS?.nWeaponCheck ?? 0) & Weapons) != 0 && (row.n_FLAG & ThroughWalls) == 0;
        if (needsSight && shot.ShootTransform is { Position: var at } && hero.Controller.CheckCenterToShotPos(new(at.X, at.Y), null)) return;
        if (BulletBase.Take(row) is not { } bullet) return;
        bullet.SoundSource = hero.Sounds.SoundSource;
        bullet.UpdateBulletData(row, hero.sPlayerName, shot.nRecordID, shot.nBulletRecordID, shot.nDirect);
        bullet.UseExtraCollider = true;
        bullet.SetBulletAtk(shot.refWS, hero.selfBuffManager.sBuffStatus);
        bullet.BulletLevel = shot.nBulletLV;
        bullet.HitCallback = shot.hitCallBack;
        bullet.isPetBullet = shot.IsPet;

        Vector3 from = shot.ShootTransform?.Position ?? shot.ShootPosition;
        if (bullet is BasicBullet flying) flying.Barrel = shot is { IsPet: false, ShootTransform.Root: var whose } && whose == hero.Transform.Root ? ((from - hero.AimPosition) with { Z = 0 }).Length() : 0;
        if (!shot.ManualShoot) hero.Aim.Correct(from, shot.tAutoAimTarget);
        Vector3 direction = shot.ShotDir ?? hero.ShootDirection;
        int mask = row.n_TARGET == HitsHeroes ? BulletScriptableObject.Instance.BulletLayerMaskPlayer : hero.TargetMask;
        IAimTarget? target = Follows(shot) ? shot.tAutoAimTarget : null;
        if (EndsBeyond(hero, shot, bullet, from + direction)) bullet.Active(hero.AimPosition with { Z = 0 }, direction, mask, target);
        else if (shot.ShootTransform is { } muzzle) bullet.Active(muzzle, direction, mask, target);
        else bullet.Active(from, direction, mask, target);
        if (StageUpdate.gbIsNetGame) Tell(hero, shot, from, direction);
    }

    /// <summary>The muzzle is beyond his target, and in a wall or in the ground, or right before it: the shot would end there at once.</summary>
    private static bool EndsBeyond(VarnoCharacter hero, in BulletDetails shot, BulletBase bullet, Vector3 next) =>
        bullet is BasicBullet { Barrel: var barrel } && (shot.tAutoAimTarget ?? hero.IAimTargetLogicUpdate) is { } target && EngineObject.Exists(target)
        && Vector3.Distance(target.AimPosition, hero.AimPosition) < barrel && hero.Controller.CheckCenterToShotPos(new(next.X, next.Y), null);

    /// <summary>It looks for its target on its way, or the next ones of its burst do.</summary>
    private static bool Follows(in BulletDetails shot) => shot.bulletData.n_TRACKING > 0 || shot is { ManualShoot: false, bulletData.n_SHOTLINE: (int)ShotLine.Burst };

    private static void Tell(VarnoCharacter hero, in BulletDetails shot, Vector3 from, Vector3 direction)
    {
        BulletBase.NetBulletData told = StageResManager.GetObjFromPool<BulletBase.NetBulletData>();
        if (shot.refWS is { } status)
            (told.nHP, told.nATK, told.nZOR, told.nHIT, told.nWeaponCheck, told.nWeaponType, told.nZorDmgPercent, told.nReduceBlockPercent) =
                (status.nHP, status.nATK, status.nZOR, status.nHIT, status.nWeaponCheck, status.nWeaponType, status.nZorDmgPercent, status.nReduceBlockPercent);
        PerBuffManager.BuffStatus buffs = hero.selfBuffManager.sBuffStatus;
        (told.fAtkDmgPercent, told.fZorPercent) = (buffs.fAtkDmgPercent, buffs.fZorPercent);
        (told.fZorDmgPercent, told.fMissPercent) = (buffs.fZorDmgPercent, buffs.fMissPercent);
        told.sNetSerialID = hero.sNetSerialID;
        (told.vPos, told.vShotDir, told.sShotTransPath) = (from, direction, shot.ShootTransform is { } point ? PathTo(point, hero.Transform) : "");
        (told.nRecordNO, told.nBulletID, told.nDirect) = (shot.nRecordID, shot.nBulletRecordID, shot.nDirect);
        (told.nSkillID, told.tNetSkillTable) = (0, "");
        if (Data.SKILL_TABLE_DICT.TryGetValue(shot.bulletData.n_ID, out SKILL_TABLE? known))
            (told.nSkillID, told.tNetSkillTable) = (known.n_ID, NetDiffDataPacker.Pack(shot.bulletData, known));
        StageObjBase? target = Follows(shot) ? hero.IAimTargetLogicUpdate as StageObjBase ?? shot.tAutoAimTarget as StageObjBase : null;
        told.sTargerNetID = target?.sNetSerialID ?? "";
        StageUpdate.Tell(FighterWord.Shot, JsonHelper.Serialize(told), evenAsGuest: true);
        StageResManager.BackObjToPool(told);
    }

    /// <summary>The names from the hero down to a muzzle; "root" for himself.</summary>
    internal static string PathTo(Transform point, Transform hero)
    {
        if (point == hero) return "root";
        string path = point.SceneObject.Name;
        for (Transform? t = point.Parent; t is not null && t != hero; t = t.Parent) path = t.SceneObject.Name + "/" + path;
        return path;
    }
}
