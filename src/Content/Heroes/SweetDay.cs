namespace Varno.Content.Heroes;

/// <summary>Throws sweets: one straight up, one where he points.</summary>
public class SweetDay : HeroController
{
    private const float ThrowsAt = 0.25f;

    [Part("L WeaponPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Skill(0).KeepsFacing().Pays(Cost.AtStart).Plays("skill_stand_up").Starts(() => Offer(Voice.SKILL3, "fxuse_lovebullet_001"))
            .At(ThrowsAt, () => Shoot(_hand, Vector3.UnitY));
        Skill(1, onRelease: true).Aims().Pays(Cost.AtStart).PlaysAimed("skill").Starts(() => Offer(Voice.SKILL1, "fxuse_lovebullet_000"))
            .At(ThrowsAt, () => Shoot(_hand));
    }

    private void Offer(Voice says, string hearts)
    {
        PlayVoiceSE(says);
        Effect(hearts, Hero.Transform.Position);
    }
}
