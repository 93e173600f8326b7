using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Content.Heroes;

/// <summary>Comets that cross. When the leaf is dry he is gold all over for a while. In the air he can dash straight up, into whoever is there; gilded once more than others.</summary>
public class GoldLeaf : HeroController
{
    private const float Dries = 0.3f, Slow = 0.4f, Aside = 0.3f;
    /// <summary>Ticks before he gets slower.</summary>
    private const int Thrust = 3;

    /// <summary>What hangs on his charges comes before it.</summary>
    private const int Crossed = 5;

    [Part("Gold")] private readonly Transform _gold = null!;

    private SkillPhase _rise = null!;
    private bool _isUsed;

    private bool IsGilded => Hero.selfBuffManager.CheckHasEffectByCONDITIONID(Hero.PlayerSkills[1].BulletData!.n_CONDITION_ID, 0);

    protected override void Skills()
    {
        ShootsWithBothArms(ChargingGun(0, Voice.SKILL1, Vermil.Charge, always: true), Crossed, Voice.SKILL3);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.AtStart).Plays("bursts").After(Dries, () =>
        {
            Says(1);
            ShootOne(Here);
            BuffSelf();
        });
        _rise = Keyless(1).Pays(Cost.ByHand).KeepsFacing().KeepsFalling().Clips(ANI_JUMP, ANI_JUMP, ANI_JUMP).Shows("fxuse_goldleaf_003").Hits(byLink: true).Starts(Climb).Each(() =>
        {
            if (Passed < Thrust) Climb();
            // With the classic jump that lasts only for as long as he holds the key.
            if (Hero.PlayerSetting.JumpClassic == 0 || Hero.Keys.IsHeld(ButtonId.JUMP) || Hero.Keys.IsHeld(ButtonId.DASH)) return;
            Hero.SetSpeed(0, 0);
            SetSkillEnd();
        }).Until(() => Hero.Velocity.y < Slow * Motion.JumpSpeed);

        void Climb() => Hero.SetSpeed(0, Motion.JumpSpeed);
    }

    /// <summary>Up, and to neither side.</summary>
    private bool PointsUp => Hero.Keys.IsHeld(ButtonId.UP) && (InputStorage.Instance.GetAnalogStatus(Hero.UserID, AnalogSticks.MAIN) is var stick && stick != default
        ? MathF.Abs(stick.X) < Aside : !Hero.Keys.IsHeld(ButtonId.LEFT) && !Hero.Keys.IsHeld(ButtonId.RIGHT));

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        Hero.Hooks.NoJumpLeftCB = RiseOnceMore;
        Hero.Hooks.PlayerPressDashCB = key =>
        {
            Dashing dash = Hero.Dash;
            if (Grounded || !PointsUp || Hero.CurMainStatus is not (MainStatus.JUMP or MainStatus.FALL or MainStatus.AIRDASH)) dash.PlayerPressDash(key);
            else if (!dash.CanUseDash) RiseOnceMore();
            else
            {
                dash.UseDashChance();
                Start(1, _rise);
            }
        };
    }

    protected override void PutAway()
    {
        if (_gold is not null) _gold.SceneObject.IsOn = false;
    }

    private void RiseOnceMore()
    {
        if (_isUsed || !IsGilded) return;
        _isUsed = true;
        Start(1, _rise);
        Hero.Jump.Check3rdJumpTrigger(false);
    }

    protected override void OnLogicUpdate()
    {
        if (_gold is not null) _gold.SceneObject.IsOn = IsGilded;
        if (Grounded) _isUsed = false;
    }
}
