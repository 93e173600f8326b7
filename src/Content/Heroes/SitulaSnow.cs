namespace Varno.Content.Heroes;

/// <summary>A ray of ice on the way. The fish in it swim by themselves.</summary>
public class SitulaSnow : HeroController
{
    private const float Lays = 0.25f;

    protected override void Skills()
    {
        Transform tower = ShootPoint(0, 0.5f, 1);
        Release(0, () => { ShootNow(0, tower); Effect("fxuse_situlasnow_000", Hero.Transform); });
        Skill(1, onRelease: true).KeepsFacing().Starts(TurnToAimTarget).GathersLight().Plays("breathes").Speaks().At(Lays, () => Summon(Middle + Ahead)).KeysEndItAfter(0, BreakBy.OtherKeys);
    }
}
