namespace Varno.Content.Heroes;

/// <summary>A fork that charges, and a bell on the brow that rings when it rises into foes. The rise costs the dash.</summary>
public class Doorbell : HeroController
{
    private const float Ducks = 0.2f, Rises = 0.3f, Forward = 0.5f, Upward = 0.8f;

    /// <summary>It stood on the ground when it began.</summary>
    private bool _isDown;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge);
        Skill(1).KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Plays("ring_start").Starts(Duck).Each(() =>
        {
            if (!_isDown) Rise();
        }).Ends(Ducks)
            .Next("ring").Starts(Ring).Each(Rise).Ends(Rises).Finally(() => Hero.SetSpeed(0, 0));
    }

    protected override bool CheckCanTriggerSkill(int slot) => (slot == 0 || Hero.Dash.CanUseDash) && base.CheckCanTriggerSkill(slot);

    private void Duck()
    {
        Hero.Dash.UseDashChance();
        Hero.SetSpeed(0, 0);
        Says(1);
        EnableColliderBullet();
        _isDown = Hero.Motion.Stands;
        if (_isDown) ShowsItself();
        else Effect("fxuse_headcrush_001", Here);
    }

    private void Ring()
    {
        Effect("fxuse_headcrush_000", Hero.Transform);
        if (_isDown) Effect("fxuse_headcrush_001", Here);
        Rise();
    }

    private void Rise() => Hero.SetSpeed((int)Hero.direction * (int)(Motion.JumpSpeed * Forward), (int)(Motion.JumpSpeed * Upward));
}
