namespace Varno.Content.Heroes;

/// <summary>A volley with a tremble, and one cut that flies.</summary>
public class Smoked : HeroController
{
    private const float First = 0.1f, Between = 0.05f, Ends = 0.7f, Rests = 0.5f, Muzzle = 0.5f, Chest = 0.95f, AboveStreet = 0.35f;

    /// <summary>How far each shot leaves his line.</summary>
    private static readonly float[] Trembles = [0, 0.4f, -0.3f, 0.15f, -0.45f, 0.3f, -0.15f, 0.45f];

    protected override void Skills()
    {
        Brings("Saber", Occasion.Wins | Occasion.LeavesAsWinner);
        SkillPhase volley = Skill(0).Aims().KeepsFacing().Holds("Stovepipe").Pays(Cost.AtStart).Speaks().Ends(Ends).KeysEndItAfter(Rests, BreakBy.AnyKey);
        for (int i = 0; i < Trembles.Length; i++)
        {
            float tremble = Trembles[i];
            volley.After(First + i * Between, () =>
            {
                float hand = HandHeight(Chest);
                Effect("fxuse_smoked_000", Here + Ahead + new Vector3(0, hand, 0));
                ShootOne(Here + Ahead * Muzzle + new Vector3(0, Math.Max(AboveStreet, hand + tremble), 0));
            });
        }
        Throws(1, 0.15f, 0.6f, 0.3f, onRelease: false).KeepsFacing().Pays(Cost.AtStart).Plays("cuts").Holds("Saber");
    }
}
