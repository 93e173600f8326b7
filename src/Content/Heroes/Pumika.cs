namespace Varno.Content.Heroes;

/// <summary>Nosk. Sweeps once, and then right through the room. The odd drawer brings whatever lies on top.</summary>
public class Pumika : HeroController
{
    private const float Sweeps = 0.3f, SlideTime = 0.35f, Faster = 1.6f, Opens = 0.2f, Rests = 0.5f, Behind = 5, Above = 10;
    private const int Friends = 2, Herself = 3;

    protected override void Skills()
    {
        Transform brush = ShootPoint(0, 0.5f, 0.6f);
        // The first sweep is free: who waits too long for the second one begins anew.
        Skill(0).Aims().Pays(Cost.ByHand).Plays("cuts").Holds("Broom").Starts(() => Says(0)).ActsAt(Sweeps, () =>
        {
            Shoot(brush);
            TellUse();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
        Skill(0, step: 1).Aims().KeepsFacing().Plays("strike").Holds("Broom").Starts(() =>
        {
            Says(0);
            EnableColliderBullet();
            GoOn();
            _refEntity.SetHorizontalSpeed((int)(Faster * (int)_refEntity.direction * Motion.DashSpeed));
        }).Ends(SlideTime).Leaves(() =>
        {
            DisableColliderBullet();
            _refEntity.SetHorizontalSpeed(0);
        }).Next("slows").Breaks(0, BreakBy.AnyKey);
        Skill(1).KeepsFacing().Plays("breathes").Starts(() => Says(1)).ActsAt(Opens, Open).Breaks(Rests, BreakBy.AnyKey);
    }

    /// <summary>The rows after the first are what may lie in the drawer.</summary>
    private void Open()
    {
        SummonLink(_refEntity.Transform.Position + new Vector3(-Behind * (int)_refEntity.direction, Above, 0));
        SKILL_TABLE[] things = [.. Running.FastBulletDatas.Where(row => row.n_EFFECT != (int)RefPassiveskill.PS_NEFFECT_CHECK.CALL_PET)];
        SKILL_TABLE thing = things[Random.Shared.Next(things.Length)];
        if (thing.n_TARGET is Friends or Herself) HelpFriends(thing);
        else _refEntity.Shots.PushBulletDetail(thing, Running.weaponStatus, _refEntity.Transform.Position, Running.SkillLV, Ahead);
        Pay();
    }
}
