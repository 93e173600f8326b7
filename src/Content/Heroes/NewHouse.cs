namespace Varno.Content.Heroes;

/// <summary>Both are out at once: one has the gun, the other one cuts three times and takes the stairs, from which the first one shoots. Gun and blade come in three sorts each, and the player chooses.</summary>
public class NewHouse : HeroController
{
    private const int Grows = 22001, Quick = 22004, Pot = 22005, Close = 22011, Thrown = 22014, Round = 22017;
    private const float Along = 4, Lift = 8, Rises = 0.3f, Lasts = 0.79f, Shoots = 0.15f, ShootsSoon = 0.05f;
    private static readonly float[] Cuts = [0.15f, 0.49f, 0.74f];

    /// <summary>With the blade that goes all around the shot comes as he leaves the ground.</summary>
    private bool _isRound;

    public override void SlotsReady()
    {
        InitEnhanceSkill(0, Grows, Quick, Pot, Grows);
        _isRound = InitEnhanceSkill(1, Close, Close, Thrown, Round) == 3;
    }

    protected override void Skills()
    {
        // The old house; then the new storey opens.
        ComesAs("ch032_000", until: 0.25f);
        On(Occasion.Arrives, 0.25f, "opens_newhouse");
        ChargingGun(0, Voice.SKILL1, new("SkillSE_NEWHOUSE", "new_charge_lp", "new_charge_stop") { Level2 = ("SkillSE_NEWHOUSE", "new_rings") }, always: true);
        SkillPhase cuts = Skill(1).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("slices").Holds("Blade").Speaks().Ends(Lasts);
        foreach (float at in Cuts) cuts.After(at, StrikeAhead);
        cuts.Next("flies").Hits(byLink: true).Trails("rises_newhouse").Holds("Blade").Flies(Along, Lift, Rises)
            .After(ShootsSoon, () => Fire(_isRound)).After(Shoots, () => Fire(!_isRound));
    }

    private void Fire(bool isDue)
    {
        if (isDue && Running.FastBulletDatas is [.., var shot]) ShootRow(Running, shot, Middle, WayOf(shot));
    }
}
