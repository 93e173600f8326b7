namespace Varno.Battle;

/// <summary>
/// A hero with a machine to climb into: his first skill calls it. While he sits in it both skills are its own, its gun shoots at whoever is near, or where he does,
/// little gets through to him, and it is too heavy for walls and rides. Its gun is the row that hangs on the first skill.
/// </summary>
public abstract class MachineHero : HeroController
{
    private const int ComesThrough = 60, All = 100;
    /// <summary>It falls over him, and he stretches in it: longer than that nobody wants to stand about.</summary>
    private const float ClimbTime = 0.4f;
    /// <summary>What the machine does when its gun goes off, whatever he does in it.</summary>
    private const string Boxes = "machine_strikes";

    [Part("Machine")] private readonly Transform _body = null!;
    [Part("L Machine foot")] private readonly Transform _left = null!;
    [Part("R Machine foot")] private readonly Transform _right = null!;
    private Transform _gun = null!;
    private bool _wasInside;
    private int _ready;
    /// <summary>Uses that the second skill of the other one has left, his own or the machine's, and the milliseconds for which it had rested when the two changed places.</summary>
    private (float Uses, float Rested, int Since)? _second;

    /// <summary>The conditions that open the machine's skills tell how long he stays.</summary>
    private bool IsInside => Hero.PlayerSkills[0].Reload_index > 0;

    /// <summary>The first skill. It rests from when he has climbed out again.</summary>
    protected void CallsMachine(float ahead, float height)
    {
        _gun = ShootPoint(2, ahead, height);
        SkillPhase climbs = Keyless(0).KeepsFacing().KeepsFalling().Pays(Cost.ByHand).Plays("climbs_in").Starts(() => Hero.SetSpeed(Hero.Velocity.x, 0)).Ends(ClimbTime);
        Press(0, () =>
        {
            if (IsInside || _wasInside) return;
            Says(0);
            PlayUseSE(Hero.PlayerSkills[0].BulletData!);
            foreach (WeaponStruct slot in Hero.PlayerSkills) Hero.Passives.TriggerComboSkillBuff(slot.BulletData!.n_ID);
            Start(0, climbs);
        });
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        VarnoCharacter hero = Hero;
        hero.Hooks.PlayerHeldShootCB = () =>
        {
            if (IsInside) FireGun(byHand: true);
            else hero.Shots.PlayerHeldShoot();
        };
        hero.Hooks.PlayerPressSelectCB = () =>
        {
            if (IsInside) ClimbOut();
            else hero.PlayerPressSelect();
        };
        hero.Hooks.PlayCharaSeCB = cue =>
        {
            if (IsInside && Heavy(cue) is { Length: > 0 } sound) hero.PlaySE("BattleSE", sound);
            else hero.Sounds.PlayCharaSE(cue);
        };
        hero.Hooks.PlWallJumpCheckEvt = () => !IsInside && hero.Jump.PlWallJumpCheck();
        hero.Hooks.PlWallStopCheckEvt = way => !IsInside && hero.Jump.PlWallStopCheck(way);
    }

    /// <summary>Its feet are those of a ride.</summary>
    private static string Heavy(CharaSE cue) => cue switch
    {
        CharaSE.JUMP or CharaSE.JUMPHIGH => "bt_ridearmor04",
        CharaSE.DASH => "bt_ridearmor03",
        CharaSE.DASHEND => "bt_ridearmor05",
        CharaSE.CHAKUCHI => "bt_ridearmor02",
        CharaSE.STEP => "bt_ridestep",
        _ => "",
    };

    /// <summary>There is no room beside it.</summary>
    protected override bool TravelsLight => _wasInside;

    public override bool Board(RideBaseObj ride) => !IsInside && base.Board(ride);

    /// <summary>The key for the other weapon lets him out.</summary>
    private void ClimbOut()
    {
        if (Hero.CurrentActiveSkill != -1) return;
        foreach (WeaponStruct slot in Hero.PlayerSkills)
            if (slot.Reload_index > 0) Hero.Passives.RemoveComboSkillBuff(slot.FastBulletDatas[slot.Reload_index].n_ID);
    }

    /// <param name="byHand">Else only at somebody near.</param>
    private void FireGun(bool byHand)
    {
        VarnoCharacter hero = Hero;
        WeaponStruct slot = hero.PlayerSkills[0];
        if (NowFrame < _ready || hero.LockWeapon || hero.LockInput || hero.CurrentActiveSkill != -1 || hero.CurMainStatus is MainStatus.HURT or MainStatus.SKILL || slot.LinkOf(slot.BulletData!) is not { } row) return;
        IAimTarget? seen = byHand && !hero.UseAutoAim ? null : Find(row.f_DISTANCE);
        if (!byHand && seen is null) return;
        _ready = NowFrame + (int)(row.n_FIRE_SPEED / (1000 * GameLogicUpdateManager.m_fFrameLen));
        // It looks where it walks, and shoots behind it.
        if (byHand && hero.UseAutoAim && hero.Keys.Way == 0) TurnToAimTarget();
        Vector3? way = null;
        if (seen is not null)
        {
            // A wall before it must not swallow what flies the other way, and whoever is nearer than its muzzle is hit, too.
            _gun.LocalPosition = _gun.LocalPosition with { X = MathF.CopySign(_gun.LocalPosition.X, seen.AimPosition.X - hero.AimPosition.X) };
            Vector3 there = (seen.AimPosition - _gun.Position) with { Z = 0 };
            way = there == default ? Ahead : Vector3.Normalize(there);
        }
        hero.Shots.PushBulletDetail(row, slot.weaponStatus, _gun, slot.SkillLV, way);
        hero.Animator.animator.Play(NameHash.Of(Boxes), ArmLayer, 0);
    }

    protected override void OnLogicUpdate()
    {
        // Nobody climbs out while the keys are gone: whoever has won in it leaves in it.
        bool isInside = IsInside || _wasInside && Hero.bLockInputCtrl && !Hero.IsDead();
        foreach (Transform part in (ReadOnlySpan<Transform>)[_body, _left, _right]) part.SceneObject.IsOn = isInside;
        if (isInside != _wasInside)
        {
            if (isInside) Effect("fxuse_machine_000", Hero.Transform);
            else if (!Hero.IsDead()) Effect("fxuse_machine_001", Hero.Transform);
            if (!isInside) Hero.Animator.animator.End(ArmLayer);
            ChangeSecond();
            Hero.Meshes.PutAway(isInside);
            Hero.SitInMachine(isInside);
        }
        if (isInside && !Hero.bLockInputCtrl) FireGun(byHand: false);
        if (_wasInside && !isInside) PayNow(0);
        _wasInside = isInside;
    }

    /// <summary>What he has used in there doesn't tire himself, and the other way round.</summary>
    private void ChangeSecond()
    {
        WeaponStruct slot = Hero.PlayerSkills[1];
        if (slot.BulletData is not { } row) return;
        (float Uses, float Rested, int Since) now = (slot.MagazineRemain, slot.LastUseTimer.GetTime(), NowFrame), then = _second ?? (row.n_MAGAZINE, row.n_RELOAD, NowFrame);
        slot.MagazineRemain = then.Uses;
        slot.LastUseTimer.SetTime(then.Rested + (NowFrame - then.Since) * GameLogicUpdateManager.m_fFrameLenMS);
        _second = now;
    }

    public override int ShieldDmgReduce(HurtPassParam hit) => IsInside ? ComesThrough : All;
}
