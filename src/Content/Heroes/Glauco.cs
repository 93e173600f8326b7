namespace Varno.Content.Heroes;

/// <summary>Sees far and shoots as far. The player chooses which of three shots it is.</summary>
public class Glauco : HeroController
{
    private const int Long = 21201, Through = 21202, Wide = 21203;
    private const float Fires = 0.21f, FireTime = 0.51f, LookTime = 0.9f, Rests = 0.86f;

    [Part("L WeaponPoint")] private readonly Transform _hand = null!;

    public override void SlotsReady() => InitEnhanceSkill(0, Long, Through, Wide, Long);

    protected override void Skills()
    {
        Skill(0).Aims().Starts(() => Look(Voice.SKILL1, "fxuse_spyglass_000")).After(Fires, () => Shoot(_hand)).Ends(FireTime);
        Skill(1).Aims().Starts(() => Look(Voice.SKILL2, "fxuse_spyglass_001")).After(0, () => Shoot(_hand)).Ends(LookTime).KeysEndItAfter(Rests);
    }

    private void Look(Voice says, string glint)
    {
        PlayVoiceSE(says);
        Effect(glint, Hero.Transform);
    }
}
