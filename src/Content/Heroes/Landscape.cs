namespace Varno.Content.Heroes;

/// <summary>CH034. A gun that charges, and three cuts. Rocks fall out of the picture.</summary>
public class Landscape : HeroController
{
    private const float Rests = 0.7f;
    private static readonly float[] Cuts = [0.15f, 0.35f, 0.55f];

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_LANDSCAPE", "lan_charge_lp", "lan_charge_stop"));
        SkillPhase cuts = Skill(1).Aims().KeepsFacing().Plays("slices").Starts(() => Says(1)).Breaks(Rests, BreakBy.AnyKey);
        foreach (float at in Cuts) cuts.Acts(at, () => Shoot(_refEntity.Transform.Position + Ahead));
        cuts.Acts(Cuts[2], () => ShootLink(Goal));
    }
}
