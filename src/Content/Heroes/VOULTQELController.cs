namespace Varno.Content.Heroes;

/// <summary>A tuning fork that charges: a comet that grows, and three tines at once.</summary>
public class VOULTQELController : HeroController
{
    protected override void Skills()
    {
        VarnoCharacter hero = _refEntity;
        hero.Charge.Dress(0, hero.IsLocalPlayer ? new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop") : new("BattleSE02", "bt_charge_lp", "bt_charge_stop"));
        Press(0, Charge);
        Release(0, () =>
        {
            if (hero.PlayerSetting.AutoCharge == 0) hero.Charge.ShootChargeBuster(0, false, true);
        });
        Release(1, () => ShootBuster(1, Voice.SKILL2));
    }

    /// <summary>By the player's setting one press begins the charge and the next one lets it go, or it grows while the key is held.</summary>
    private void Charge()
    {
        UpdateTimer clock = _refEntity.PlayerSkills[0].ChargeTimer;
        if (_refEntity.PlayerSetting.AutoCharge == 0) ShootBuster(0, Voice.SKILL1);
        else if (clock.IsStarted()) _refEntity.Charge.ShootChargeBuster(0, false, true);
        else clock.TimerStart();
    }

    public override (string Common, string Own)[] GetUniqueMotion() =>
    [
        ("buster_stand_charge_atk", "ch001_skill_01_stand"), ("buster_fall_charge_atk", "ch001_skill_01_fall"),
        ("buster_wallgrab_charge_atk", "ch001_skill_01_wallgrab"), ("buster_crouch_charge_atk", "ch001_skill_01_crouch"),
    ];
}
