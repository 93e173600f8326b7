namespace Varno.Content.Heroes;

/// <summary>CH113. Crayons rain in three colours. Then she draws one long line, and goes along with it.</summary>
public class Pastella : HeroController
{
    private const float Draws = 0.45f, DrawTime = 1, DrawRests = 0.7f, Starts = 0.167f, Line = 0.417f, LineEnd = 0.511f, LineRests = 0.333f, Faster = 2.5f;

    protected override void Skills()
    {
        Skill(0).Aims().Starts(() => Says(0)).Acts(Draws, () => Shoot(Goal)).Ends(DrawTime).Breaks(DrawRests, BreakBy.AnyKey);
        Skill(1).KeepsFacing().Plays("winds").Holds("Crayon").Starts(() => Says(1)).Ends(Starts)
            .Next("flies").Hits().Starts(() => Effect("fxuse_pastella_000", _refEntity.Transform)).Each(() => _refEntity.SetSpeed((int)(Faster * (int)_refEntity.direction * Motion.DashSpeed), 0))
            .Ends(Line).Leaves(() => _refEntity.SetSpeed(0, 0))
            .Next("slows").Ends(LineEnd).Breaks(LineRests, BreakBy.AnyKey);
    }
}
