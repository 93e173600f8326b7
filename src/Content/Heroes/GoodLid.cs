namespace Varno.Content.Heroes;

/// <summary>A punch, and a dish cover. Behind it little hurts, and when the butter is safe it flies.</summary>
public class GoodLid : HeroController
{
    private const float PunchRests = 0.35f, ThrowsAt = 0.2f, Rests = 0.4f;
    private const int ComesThrough = 30, All = 100;

    [Part("Lid")] private readonly Transform _lid = null!;
    private bool _hasHit, _isAbove;

    protected override void Skills()
    {
        Brings("Saber", Occasion.Wins);
        Guards(1, isLid: true);
        ShowsOpen(1, _lid, arm: "lid_up");
        Transform fist = ShootPoint(0, 0.6f, 1), hand = ShootPoint(1, 0.5f, 1);
        Skill(0).Aims().KeepsFacing().KeepsFalling().Plays("thrust").Starts(() =>
        {
            Says(0);
            _hasHit = _isAbove = false;
        }).Each(Stand).After(0, () =>
        {
            Shoot(fist, onHit: met => _hasHit |= Who(met) is not null);
            _isAbove = !Grounded;
        }).Until(() => Hero.CurrentFrame >= 1 || _isAbove && Grounded).KeysEndItAfter(PunchRests, BreakBy.AnyKey)
            .Next("blows_on_fist").OnlyIf(() => _hasHit).Starts(Hang).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Plays("crouched").Starts(() =>
        {
            Says(1);
            Effect("fxuse_goodlid_000", Hero.Transform);
            OpenNextStep();
        });
        Skill(1, step: 1, onRelease: true).Aims().Starts(() => PlayVoiceSE(Voice.SKILL3)).After(ThrowsAt, () =>
        {
            Shoot(hand);
            OpenNextStep();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>Out of a jump he doesn't slide on.</summary>
    private void Stand()
    {
        if (Hero.Motion.Stands) Hero.SetHorizontalSpeed(0);
    }

    /// <summary>There is time for it in the air, too.</summary>
    private void Hang()
    {
        Hero.SetSpeed(0, 0);
        Hero.IgnoreGravity = !Hero.IsInGround();
    }

    /// <summary>Bursts and sprays find their way round it.</summary>
    public override int ShieldDmgReduce(HurtPassParam hit) =>
        _lid is { SceneObject.IsOn: true } && hit is { IsBurst: false, wpnType: not (WeaponType.Spray or WeaponType.SprayHeavy) } && hit.S_Direction.X * (int)Hero.direction < 0 ? ComesThrough : All;
}
