namespace Varno.Battle;

/// <summary>A skill that is a gun and charges: what its key does as it goes down and comes up. <see cref="HeroController.Buster"/> tells the rules.</summary>
internal sealed class ChargingGun(HeroController owner, int slot, Voice voice, bool always, Voice[] charged)
{
    private const int Strongest = 3;

    /// <summary>What he does when he lets go of a charge, or has none, in place of a shot in passing.</summary>
    public SkillPhase?[] Poses { get; } = new SkillPhase?[Strongest + 1];
    /// <summary>Its key went down before it was ready.</summary>
    public bool IsEarly { private get; set; }
    public bool ChargesAtRest => always;

    private WeaponStruct Skill => owner.Hero.PlayerSkills[slot];
    private bool ChargesByItself => owner.Hero.PlayerSetting.AutoCharge != 0;

    public void Press()
    {
        WeaponStruct skill = Skill;
        if (skill.Reload_index > 0) ShootNext();
        else if (skill.ChargeTime.Length < 2) return;
        else if (!ChargesByItself) Shoot();
        else if (!skill.ChargeTimer.IsStarted()) skill.ChargeTimer.TimerStart();
        else LetGo(always);
    }

    public void Release()
    {
        WeaponStruct skill = Skill;
        if (skill is { ChargeTime.Length: < 2, Reload_index: 0 }) Shoot();
        else if (ChargesByItself) return;
        else if (skill is not { Reload_index: > 0, ChargeLevel: 0 }) LetGo(always && IsEarly);
        // The shot that is open doesn't get lost, either.
        else if (IsEarly) owner.ActAsPressed(slot);
    }

    private void Shoot()
    {
        if (!Pose()) owner.ShootBuster(slot, voice);
    }

    /// <summary>The shot that a full charge has left open.</summary>
    private void ShootNext()
    {
        SKILL_TABLE row = Skill.FastBulletDatas[Skill.Reload_index];
        owner.ShootBuster(slot, voice, Skill.Reload_index);
        owner.GoOn(slot, row);
    }

    private void LetGo(bool evenPlain)
    {
        WeaponStruct skill = Skill;
        if (evenPlain && skill.ChargeLevel < 1)
        {
            owner.Hero.Charge.StopCharge(slot);
            Shoot();
            return;
        }
        if (skill.ChargeLevel > 0 && Pose()) return;
        owner.AimGun(slot);
        owner.Hero.Charge.ShootChargeBuster(slot, skill.ChargeLevel is > 0 and var charge && charge <= charged.Length ? charged[charge - 1] : voice);
        SKILL_TABLE row = skill.FastBulletDatas[skill.ChargeLevel];
        if (row.n_COMBO_SKILL != 0) owner.GoOn(slot, row);
    }

    /// <summary>Whether there is something that he does instead of a shot.</summary>
    private bool Pose()
    {
        int charge = Skill.ChargeLevel;
        if (Poses[charge] is not { } pose || pose.Wanted?.Invoke() == false) return false;
        owner.Hero.Charge.StopCharge(slot);
        owner.Start(slot, pose, charge);
        return true;
    }
}
