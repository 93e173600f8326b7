namespace Varno.Battle;

/// <summary>What a hero's weapons and skills fire: ticks ask for shots, and the end of the frame makes bullets of them.</summary>
public sealed class Shooting(VarnoCharacter hero)
{
    /// <summary>He holds the pose for so many frames after the last shot, but with a slow weapon until the next one may come: some spray on so long.</summary>
    public const int BusterDelay = 32;
    /// <summary>The next shot may come a tick late.</summary>
    private const int Late = 4;
    /// <summary>Milliseconds between two shouts.</summary>
    private const int ShoutEvery = 5000;
    /// <summary>Shots that come in from behind the camera begin so far from its middle.</summary>
    private const float BehindCamera = 10;
    /// <summary>What was fired empty cools down.</summary>
    private const string Steams = "fxuse_runs_hot";

    private readonly VarnoTimer _pose = VarnoTimerManager.GetTimer(TimerMode.FRAME), _sinceShout = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly Queue<BulletDetails> _waiting = [];
    private bool _holdsKey, _mayShout = true;
    private int _poseLasts = BusterDelay;
    private Action<SKILL_TABLE>? _fromLastPoint;

    /// <summary>0 while he doesn't shoot, else the charge of the last shot and 1.</summary>
    public sbyte ShootLevel;
    public sbyte ShootLevelPrev { get; internal set; }
    /// <summary>A shot was fired in this tick.</summary>
    public bool FreshBullet;
    /// <summary>Number of the next shot of this tick.</summary>
    public int nBulletRecordID;
    /// <summary>Nothing is fired.</summary>
    internal bool IsLocked;

    /// <summary>The last shot, for passive skills that fire one more from there.</summary>
    internal WeaponStatus? LastStatus;
    internal Transform? LastPoint;
    internal Vector3? LastDirection;
    internal Action<SKILL_TABLE> FromLastPoint => _fromLastPoint ??= FireFromLastPoint;

    internal bool IsPoseOver => _pose.IsStarted() && _pose.GetTicks() > _poseLasts;

    /// <summary>Fires the weapon in hand as fast as it can.</summary>
    public void PlayerHeldShoot()
    {
        WeaponStruct slot = hero.Slots.Weapon;
        if (hero.CurMainStatus is MainStatus.HURT or MainStatus.SKILL || hero.CurrentActiveSkill != -1 || !Uses(slot)) hero.Keys.Early.Wait(ButtonId.SHOOT);
        else if (slot.weaponStatus is { } status) hero.Passives.Use(hero.WeaponCurrent + 2, status, slot.Muzzle);
    }

    /// <summary>Whether it is ready.</summary>
    private bool Uses(WeaponStruct slot)
    {
        if (slot.BulletData is not { } row || slot.Type == WeaponType.Dummy) return false;
        if (slot.Type == WeaponType.Melee) return hero.Slashes.PlayerDoSlash(slot);
        if (slot.LastUseTimer.GetMillisecond() < row.n_FIRE_SPEED || slot.MagazineRemain <= 0 || slot.ForceLock) return false;
        FireSlot(slot, false, hero.WeaponCurrent, 0, null);
        return true;
    }

    public void PlayerReleaseShoot() => (_holdsKey, _mayShout) = (false, true);

    /// <summary>Fires a slot with a charge. Shots in a steady stream keep its pace, whenever the ticks come.</summary>
    public void FireSlot(WeaponStruct slot, bool isSkill, int id, sbyte lv, Vector3? ShotDir)
    {
        if (hero.CurMainStatus == MainStatus.HURT) return;
        ShowSlot(slot, isSkill, id);
        // Only what can run hot is overdrawn.
        float left = slot.MagazineRemain - slot.FastBulletDatas[lv].n_USE_COST;
        slot.MagazineRemain = slot.BulletData!.n_MAGAZINE_TYPE == (int)MagazineType.ENERGY ? left : Math.Max(0, left);
        if (!isSkill && lv == 0) Shout();
        int pace = slot.BulletData.n_FIRE_SPEED;
        if (slot.LastUseTimer.GetMillisecond() > 2 * pace || slot.MagazineRemain <= 0 || !_holdsKey) slot.LastUseTimer.TimerStart();
        else slot.LastUseTimer -= pace;
        AskForShots(slot, lv, 0, ShotDir);
        _holdsKey = true;
        if (slot.Type == WeaponType.DualGun) AskForShots(slot, lv, 1, ShotDir);
        if (!isSkill) _poseLasts = Math.Max(BusterDelay, (int)(pace * VarnoBattleUtility.FPS / 1000) + Late);
        if (slot.MagazineRemain < 0 && slot.Muzzle is { } hot) FxManager.Instance.Play(Steams, hot, Quaternion.Identity);
    }

    private void ShowSlot(WeaponStruct slot, bool isSkill, int id)
    {
        if (isSkill)
        {
            hero.CurrentActiveSkill = id;
            hero.Meshes.DisableWeaponMesh(hero.Slots.Weapon);
            hero.Meshes.EnableWeaponMesh(slot);
            return;
        }
        hero.Meshes.EnableWeaponMesh(slot);
        if (hero.CurrentActiveSkill is not (0 or 1) || hero.Slots.GetCurrentSkillObj() is not { Type: WeaponType.Buster } skill) return;
        hero.Meshes.DisableWeaponMesh(skill);
        hero.CurrentActiveSkill = -1;
    }

    private void Shout()
    {
        if (!_mayShout) return;
        _mayShout = false;
        if (!hero.IsLocalPlayer || _sinceShout.IsStarted() && _sinceShout.GetMillisecond() <= ShoutEvery) return;
        hero.Hooks.PlayVoiceCB(Voice.ATTACK1);
        _sinceShout.TimerStart();
    }

    /// <summary>Asks for the shot of one row from one muzzle, and for those that the row links.</summary>
    public void AskForShots(WeaponStruct slot, sbyte lv, int shootPoint, Vector3? ShotDir)
    {
        ShootLevel = (sbyte)(lv + 1);
        FreshBullet = true;
        StartShootTimer();
        if (slot.GatlingSpinner is { } spinner) spinner.Activate = true;
        Transform muzzle = (shootPoint < slot.ShootTransform.Length ? slot.ShootTransform[shootPoint] : null) ?? slot.Muzzle ?? hero.Transform;
        if (lv >= 2) FxManager.Instance.Play("DistortionFx", muzzle.Position, Quaternion.Identity);
        for (SKILL_TABLE? row = slot.FastBulletDatas[lv]; row is not null; row = BulletBase.IsKeptBy(row) ? null : slot.LinkOf(row)) PushBulletDetail(row, slot.weaponStatus, muzzle, slot.SkillLV, ShotDir);
    }

    /// <summary>Asks for a shot from a muzzle, at the hero's target.</summary>
    public void PushBulletDetail(SKILL_TABLE row, WeaponStatus? status, Transform shoot, int level, Vector3? shotDir = null,
        int? nSetDir = null, CallbackObj? onHit = null) => Push(new()
        {
            bulletData = row, refWS = status, ShootTransform = shoot, nBulletLV = level, ShotDir = shotDir,
            hitCallBack = onHit, ManualShoot = !hero.Aim.UseAutoAim,
        }, nSetDir);

    /// <summary>Asks for a shot from a place of the stage.</summary>
    public void PushBulletDetail(SKILL_TABLE row, WeaponStatus? status, Vector3 shoot, int level, Vector3? shotDir = null,
        int? nSetDir = null, CallbackObj? onHit = null, bool isPet = false) => Push(new()
        {
            bulletData = row, refWS = status, ShootPosition = shoot, nBulletLV = level, ShotDir = shotDir,
            hitCallBack = onHit, IsPet = isPet,
        }, nSetDir);

    private void Push(BulletDetails shot, int? facing)
    {
        if (IsLocked) return;
        shot.nBulletRecordID = nBulletRecordID++;
        shot.nRecordID = hero.GetNowRecordNO();
        shot.nDirect = facing ?? (int)hero.direction;
        shot.tAutoAimTarget = hero.IAimTargetLogicUpdate;
        if (shot.bulletData.n_TRACKING > 0) shot.tAutoAimTarget ??= hero.PlayerAutoAimSystem?.GetSkillTarget(shot.bulletData.f_DISTANCE);
        if ((ShotLine)shot.bulletData.n_SHOTLINE == ShotLine.FromBehind) ComeFromBehind(ref shot);
        _waiting.Enqueue(shot);
    }

    private void ComeFromBehind(ref BulletDetails shot)
    {
        shot.tAutoAimTarget ??= hero.PlayerAutoAimSystem?.GetClosestTarget();
        Vector3 at = hero.Transform.Position;
        Vector2 focus = CameraControl.Main?.FocusPosition ?? new(at.X, at.Y);
        shot.ShootTransform = null;
        shot.ShootPosition = new(focus.X - BehindCamera * (int)hero.direction, focus.Y + BehindCamera, at.Z);
        shot.ShotDir = Vector3.Normalize((shot.tAutoAimTarget?.AimPosition ?? new Vector3(focus, 0)) - shot.ShootPosition);
    }

    /// <summary>Fires a passive skill's row from where the last shot came from.</summary>
    public void FireFromLastPoint(SKILL_TABLE row)
    {
        const int StaysWithHero = 3, SkillSlots = 3;
        Transform? muzzle = LastPoint;
        Vector3? direction = LastDirection;
        WeaponStatus? status = LastStatus ?? hero.Slots.Weapon.weaponStatus;
        bool fromHero = row.n_USE_FX_FOLLOW == StaysWithHero;
        if (fromHero) muzzle = null;
        // Wherever his hand is: he drops it.
        if ((ShotLine)row.n_SHOTLINE == ShotLine.Falls) muzzle = hero.Transform;
        if ((Trigger)row.n_TRIGGER is Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW or Trigger.HURT_RIGHT_NOW && LastStatus is { } last) (status = new()).CopyWeaponStatus(last, SkillSlots);
        if ((Trigger)row.n_TRIGGER == Trigger.HURT_RIGHT_NOW)
        {
            muzzle ??= hero.ModelTransform ?? hero.Transform;
            if (row.n_TRACKING != 0) direction = hero.Aim.CalibrateAimDirection(muzzle.Position, null) ?? direction;
        }
        if (muzzle is not null) PushBulletDetail(row, status, muzzle, 0, direction, nSetDir: fromHero ? 1 : null);
        else PushBulletDetail(row, status, fromHero ? hero.Transform.Position : Vector3.Zero, 0, direction, nSetDir: fromHero ? 1 : null);
    }

    /// <summary>Makes bullets of all that was asked for, along the direction of this frame.</summary>
    internal void Fire()
    {
        // A bullet that begins may ask for more. One that fails isn't tried again.
        while (_waiting.TryDequeue(out BulletDetails next))
            if (hero.IsLocalPlayer && !IsLocked) BulletMaker.Make(hero, next);
    }

    /// <summary>Whatever the skill that runs would still fire is dropped.</summary>
    public void DropSkill()
    {
        IsLocked = true;
        hero.StartRoutine(WaitForItsEnd());

        IEnumerator<Wait?> WaitForItsEnd()
        {
            while (IsLocked)
            {
                yield return CoroutineDefine._waitForEndOfFrame;
                IsLocked &= hero.CurMainStatus == MainStatus.SKILL;
            }
        }
    }

    public void StartShootTimer()
    {
        _pose.TimerStart();
        _poseLasts = BusterDelay;
    }

    public void StopShootTimer() => _pose.TimerStop();

    /// <summary>Lowers the weapon.</summary>
    internal void EndPose()
    {
        if (hero.Slots.Weapon.GatlingSpinner is { } spinner) spinner.Activate = false;
        ShootLevel = 0;
        hero.Aim.UpdateAimRender(null);
        StopShootTimer();
        _holdsKey = false;
    }

    /// <summary>Ends a skill that shoots once its pose has lasted.</summary>
    public bool CheckSkillEndByShootTimer()
    {
        if (ShootLevel != 0 && !IsPoseOver) return false;
        return hero.SkillEnd = true;
    }
}
