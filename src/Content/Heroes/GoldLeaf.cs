using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Content.Heroes;

/// <summary>Comets that cross. When the leaf is dry he is gold all over for a while. In the air he can dash straight up, gilded once more than others.</summary>
public class GoldLeaf : HeroController
{
    private const float Dries = 0.3f, Rises = 0.25f, Thousand = 1000;

    [Part("Gold")] private readonly Transform _gold = null!;

    private SkillPhase _rise = null!;
    private bool _isUsed, _isSpent;

    private bool IsGilded => Hero.selfBuffManager.CheckHasEffectByCONDITIONID(Hero.PlayerSkills[1].BulletData!.n_CONDITION_ID, 0);

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"), always: true);
        Skill(1).KeepsFacing().Plays("bursts").Starts(() => Says(1)).Acts(Dries, () =>
        {
            ShootOne(Here);
            BuffSelf();
        });
        _rise = Keyless(1).Pays(Cost.ByHand).KeepsFacing().Clips(ANI_JUMP, ANI_JUMP, ANI_JUMP).Starts(() => Effect("fxuse_goldleaf_001", Hero.Transform)).Flies(0, Motion.JumpSpeed / Thousand, Rises);
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        Hero.Hooks.PlayerPressDashCB = key =>
        {
            Dashing dash = Hero.Dash;
            if (Grounded || !Hero.Keys.IsHeld(ButtonId.UP) || !dash.CheckCanDash()) dash.PlayerPressDash(key);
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

    protected override void OnLogicUpdate()
    {
        VarnoCharacter hero = Hero;
        if (_gold is not null) _gold.SceneObject.IsOn = IsGilded;
        if (Grounded) _isUsed = false;
        // The press that took the last chance doesn't count yet.
        bool wasSpent = _isSpent;
        _isSpent = !Grounded && !hero.Dash.CanUseDash;
        if (!wasSpent || !_isSpent || _isUsed || !IsGilded || hero.CurrentActiveSkill != -1 || hero.CurMainStatus is not (MainStatus.JUMP or MainStatus.FALL or MainStatus.AIRDASH)) return;
        if (hero.bLockInputCtrl || hero.Keys.Of(ButtonId.JUMP) != ButtonStatus.PRESSED && !(hero.Keys.Of(ButtonId.DASH) == ButtonStatus.PRESSED && hero.Keys.IsHeld(ButtonId.UP))) return;
        _isUsed = true;
        Start(1, _rise);
        hero.Jump.Check3rdJumpTrigger(false);
    }
}
