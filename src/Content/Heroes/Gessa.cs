namespace Varno.Content.Heroes;

/// <summary>A snowman hops out, then the whole finale. Two more come to see it, and throw: one of snow, and by her habit one of ice.</summary>
public class Gessa : HeroController
{
    private const float Quarter = 0.25f;

    protected override void Skills()
    {
        // Her hands are free while she holds on to her house.
        Brings("Rod", Occasion.Wins, from: 0.55f);
        Brings("Rod", Occasion.Leaves, to: 0.5f);
        Transform globe = ShootPoint(0, 0.6f, 0.5f), sky = ShootPoint(1, 0.4f, 1.1f);
        Skill(0).Aims().KeepsFacing().AimsAnew().Holds("Rod").Speaks().Shows("fxuse_gessa_000").At(Quarter, () => Shoot(globe)).KeysEndItAfter(0, BreakBy.OtherKeys);
        Skill(1, onRelease: true).Aims().Holds("Rod").Speaks().Shows("fxuse_gessa_001").At(Quarter, () =>
        {
            Shoot(sky);
            SummonLink(Street.Under(Here + Ahead));
        }).KeysEndItAfter(0, BreakBy.OtherKeys);
    }

    /// <summary>Whoever comes by habit stands behind her.</summary>
    public override void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null) => base.CallPet(petID, isHurt, petNum, pos ?? Street.Under(Here - Ahead));
}
