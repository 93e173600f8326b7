namespace Varno.Content.Heroes;

/// <summary>CH033. She changes the weather, and he comes out: a shot, and three cuts.</summary>
public class Fayen : HeroController
{
    private const float Opens = 0.2f, OpenTime = 0.533f, CutTime = 1.167f, Rests = 0.9f;
    private static readonly float[] Cuts = [0.16f, 0.44f, 0.8f];

    protected override void Skills()
    {
        Throws(0, Opens, OpenTime, 0.4f).Acts(0, () => Effect("fxuse_fayen_000", _refEntity.Transform));
        SkillPhase cuts = Skill(1).Aims().KeepsFacing().Plays("slices").Holds("Blade").Starts(() => Says(1)).Ends(CutTime).Breaks(Rests, BreakBy.AnyKey);
        foreach (float at in Cuts) cuts.Acts(at, () => Shoot(_refEntity.Transform.Position + Ahead));
    }
}
