namespace Varno.Content.Heroes;

/// <summary>CH072. One hot shot on the way. Then lightning strikes left and right of him, farther each time.</summary>
public class ZafferThunder : HeroController
{
    private const float Strikes = 0.2f, Rests = 0.8f, Pause = 0.12f, Step = 1.4f;
    private const int Pairs = 4;

    protected override void Skills()
    {
        Transform spout = ShootPoint(0, 0.5f, 1);
        Release(0, () => ShootNow(0, spout));
        SkillPhase storm = Skill(1).KeepsFacing().Plays("bursts").Starts(() => Says(1)).Breaks(Rests, BreakBy.AnyKey);
        for (int i = 0; i < Pairs; i++)
        {
            float reach = Step * (i + 1);
            storm.Acts(Strikes + Pause * i, () =>
            {
                Shoot(_refEntity.Transform.Position + reach * Ahead);
                Shoot(_refEntity.Transform.Position - reach * Ahead);
            });
        }
    }
}
