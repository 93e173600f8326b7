namespace Varno.Content.Heroes;

/// <summary>There is no wave, so she brings the board. A circle of spray stays with her until she sends it off.</summary>
public class Kelpa : HeroController
{
    private const int Spray = 21711, Early = 21713;
    private const float Rises = 0.233f, Surfs = 0.35f, Drops = 0.05f, Faster = 2.5f, Lift = 2, Sprays = 0.3f, SprayTime = 0.833f, Rests = 0.45f;
    /// <summary>How she jumps off, in thousandths of a unit a second, and for how long she does nothing else.</summary>
    private const int Away = 6000, AwayUp = 12000, HopTicks = 11;
    /// <summary>The wave finds the floor by itself, but not from below.</summary>
    private static readonly Vector3 Above = new(0, 0.3f, 0);

    public override void SlotsReady() => InitEnhanceSkill(1, Spray, Early, Spray, Spray);

    protected override void Skills()
    {
        Transform chest = ShootPoint(1, 0.4f, 0.95f);
        // Whoever is in the way of the board is hit once, from the wave up to the street.
        Skill(0).KeepsFacing().Plays("crouched").Holds("Board").Speaks().Starts(EnableColliderBullet).Flies(0, Lift, Rises)
            .Next("crouched").Shows("fxuse_kelpa_000").After(Drops, () => ShootLink(Here + Above)).Dashes(Faster, Surfs)
            .Next("hops").KeepsFalling().Starts(() => Hero.SetSpeed(Away * (int)Hero.direction, AwayUp)).Until(() => Passed > HopTicks || Hero.Velocity.y < 0 && Grounded);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Starts(TurnToAimTarget).Starts(() =>
        {
            Says(1);
            // What can't fly off rests from the beginning.
            if (Row.n_COMBO_SKILL == 0) Spend();
        }).After(Sprays, () =>
        {
            Surround();
            OpenNextStep();
        }).Ends(SprayTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Guards(1);
        // It flies off without another move.
        Release(1, () =>
        {
            WeaponStruct slot = Hero.PlayerSkills[1];
            SKILL_TABLE wave = slot.FastBulletDatas[1];
            ShootRow(slot, wave, chest);
            Hero.Passives.Use(1, slot.weaponStatus!, slot.Muzzle, row: 1);
            Hero.Passives.RemoveComboSkillBuff(wave.n_ID);
        }, step: 1);
    }
}
