namespace Varno.Battle;

/// <summary>A skill that is a gun and charges: what its key does as it goes down and comes up. <see cref="HeroController.ChargingGun"/> tells the rules.</summary>
public sealed class ChargingGun
{
    private const int Strongest = 3;

    private readonly HeroController _owner;
    private readonly Voice _voice;
    private readonly bool _always;
    private readonly Voice[] _charged;
    /// <summary>What he does when he lets go of a charge, or has none, in place of a shot in passing.</summary>
    private readonly SkillPhase?[] _poses = new SkillPhase?[Strongest + 1];
    private bool _waits;

    internal ChargingGun(HeroController owner, int slot, Voice voice, bool always, Voice[] charged) => (_owner, Slot, _voice, _always, _charged) = (owner, slot, voice, always, charged);

    internal int Slot { get; }
    /// <summary>Its key went down before it was ready.</summary>
    internal bool IsEarly { private get; set; }
    internal bool ChargesAtRest => _always;

    private WeaponStruct Skill => _owner.Hero.PlayerSkills[Slot];
    private bool ChargesByItself => _owner.Hero.PlayerSetting.AutoCharge != 0;

    /// <summary>What he does with such a charge instead of a plain shot.</summary>
    public SkillPhase AtCharge(int charge) => _poses[charge] = _owner.First(Slot);

    /// <summary>He stands still for each shot; others shoot as they run.</summary>
    public SkillPhase StandsStill()
    {
        SkillPhase first = _owner.First(Slot);
        Array.Fill(_poses, first);
        return first;
    }

    /// <summary>Whoever charges by hand shoots only when he lets go.</summary>
    public void ShootsOnRelease() => _waits = true;

    internal void Press()
    {
        WeaponStruct skill = Skill;
        if (skill.Reload_index > 0) ShootNext();
        else if (skill.ChargeTime.Length < 2 || _waits && !ChargesByItself) return;
        else if (!ChargesByItself) Shoot();
        else if (!skill.ChargeTimer.IsStarted()) skill.ChargeTimer.TimerStart();
        else LetGo(_always);
    }

    internal void Release()
    {
        WeaponStruct skill = Skill;
        if (skill is { ChargeTime.Length: < 2, Reload_index: 0 }) Shoot();
        else if (ChargesByItself) return;
        else if (skill is not { Reload_index: > 0, ChargeLevel: 0 }) LetGo(_waits || _always && IsEarly);
        // The shot that is open doesn't get lost, either.
        else if (IsEarly) _owner.ActAsPressed(Slot);
    }

    private void Shoot()
    {
        if (!Pose()) _owner.ShootCharged(Slot, _voice);
    }

    /// <summary>The shot that a full charge has left open.</summary>
    private void ShootNext()
    {
        SKILL_TABLE row = Skill.FastBulletDatas[Skill.Reload_index];
        _owner.ShootCharged(Slot, _voice, Skill.Reload_index);
        _owner.OpenNextStepAfterShot(Slot, row);
    }

    private void LetGo(bool evenPlain)
    {
        WeaponStruct skill = Skill;
        if (skill.ChargeLevel < 1)
        {
            _owner.Hero.Charge.StopCharge(Slot);
            if (evenPlain) Shoot();
            return;
        }
        if (Pose()) return;
        _owner.AimGun(Slot);
        _owner.Hero.Charge.ShootChargeBuster(Slot, skill.ChargeLevel <= _charged.Length ? _charged[skill.ChargeLevel - 1] : _voice);
        SKILL_TABLE row = skill.FastBulletDatas[skill.ChargeLevel];
        if (row.n_COMBO_SKILL != 0) _owner.OpenNextStepAfterShot(Slot, row);
    }

    /// <summary>Whether there is something that he does instead of a shot.</summary>
    private bool Pose()
    {
        int charge = Skill.ChargeLevel;
        if (_poses[charge] is not { } pose || pose.Wanted?.Invoke() == false) return false;
        _owner.Hero.Charge.StopCharge(Slot);
        _owner.Start(Slot, pose, charge);
        return true;
    }
}
