namespace Varno.Content.Heroes;

/// <summary>Both are out at once: one has the gun, the other one cuts three times and takes the stairs.</summary>
public class NewHouse : HeroController
{
    private const float Along = 1.5f, Lift = 10, Rises = 0.3f, Lasts = 0.5f;
    private static readonly float[] Cuts = [0.1f, 0.25f, 0.4f];

    public override void SlotsReady() => InitEnhanceSkill(0, 22001, 22004, 22001, 22001);

    protected override void Skills()
    {
        // The old house; then the new storey opens.
        ComesAs("ch032_000", until: 0.25f);
        On(Occasion.Arrives, 0.25f, "opens_newhouse");
        Buster(0, Voice.SKILL1, new("SkillSE_NEWHOUSE", "new_charge_lp", "new_charge_stop"), always: true);
        SkillPhase cuts = Skill(1).Aims().KeepsFacing().Plays("slices").Holds("Blade").Starts(() => Says(1)).Ends(Lasts);
        foreach (float at in Cuts) cuts.Acts(at, StrikeAhead);
        cuts.Next("flies").Hits().Holds("Blade").Flies(Along, Lift, Rises);
    }
}
