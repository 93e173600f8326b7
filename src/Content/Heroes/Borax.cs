namespace Varno.Content.Heroes;

/// <summary>Eight bangs, one after the other. Her coffee pot walks, shoots and makes coffee.</summary>
public class Borax : MachineHero
{
    private const float Shoots = 0.375f, Adds = 0.87f, ShotTime = 0.88f, CuppGoes = 0.8f, Bangs = 0.295f, Between = 0.05f, BangTime = 0.71f;
    private const int Ideas = 8;

    [Part("Spout")] private readonly Transform _spout = null!;

    protected override void Skills()
    {
        On(Occasion.Arrives, CuppGoes, () => PlayVoiceSE(Voice.ATTACK1));
        CallsMachine(0.8f, 1.2f);
        Transform hand = ShootPoint(1, 0.5f, 0.9f);
        Skill(0, step: 1, onRelease: true).Aims().Pays(Cost.AtStart).Speaks().After(Shoots, () => Shoot(_spout)).After(Adds, () => PlayVoiceSE(Voice.SKILL3)).Ends(ShotTime);
        for (int step = 0; step < 2; step++)
        {
            SkillPhase row = Skill(1, step).OnGround().Aims().KeepsFacing().Pays(Cost.AtStart).Plays("lets_go").Speaks().Shows("fxuse_borax_001").Ends(BangTime);
            for (int i = 0; i < Ideas; i++) row.After(Bangs + i * Between, () => Shoot(hand, Ahead));
        }
    }
}
