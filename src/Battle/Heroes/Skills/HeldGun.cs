namespace Varno.Battle;

/// <summary>A skill that is a gun and charges for as long as its key is held, whatever the setting, and fires when the key comes up.</summary>
internal sealed class HeldGun(HeroController owner, int slot, Voice voice)
{
    public int Slot => slot;
    private UpdateTimer Clock => owner.Hero.PlayerSkills[slot].ChargeTimer;

    public void Press() => Clock.TimerStart();

    /// <summary>Whoever has pressed too early charges from when it is ready.</summary>
    public void Hold()
    {
        if (!Clock.IsStarted()) owner.Hero.SkillKeys.Press(slot);
    }

    public void Release()
    {
        owner.Hero.Charge.StopCharge(slot);
        owner.ShootCharged(slot, voice);
    }

    /// <summary>He may let go of the key while he can't shoot.</summary>
    public void Tend()
    {
        if (Clock.IsStarted() && !owner.Hero.Keys.IsHeld(KeyHandling.SkillKey(slot))) owner.Hero.Charge.StopCharge(slot);
    }
}
