namespace Varno.Content.Heroes;

/// <summary>Crayons rain in three colours, or leave the box all at once. Then she draws one long line, and goes along with it.</summary>
public class Pastella : HeroController
{
    private const int Rain = 20701, Box = 20702;
    private const float Draws = 0.45f, DrawTime = 1, DrawRests = 0.7f, Starts = 0.167f, LineEnd = 0.511f, LineRests = 0.333f, Level = 1;

    private Transform _waist = null!;
    private float _top;

    public override void SlotsReady() => InitEnhanceSkill(0, Rain, Rain, Rain, Box);

    protected override void Skills()
    {
        Brings("Crayon", Occasion.Arrives, to: 0.9f);
        Brings("Crayon", Occasion.Wins, to: 0.5f);
        _waist = ShootPoint(1, 0, 0.8f);
        Skill(0).Aims().Trails(() => Row.n_ID == Box ? 1 : 0, "lifts_pastella", "opens_pastella").Speaks().After(Draws, () => ShootOne(Row.n_ID == Box ? Middle : Goal)).Ends(DrawTime).KeysEndItAfter(DrawRests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("winds").Holds("Crayon").Speaks().Ends(Starts)
            .Next("flies").OnlyIf(() => IsDuel).Hits().Starts(Draw).ClosesIn()
            .Next("flies").OnlyIf(() => !IsDuel).Starts(Draw).Rushes(through: true).Until(() => HasArrived || Here.Y >= _top && (Goal.X - Here.X) * (int)Hero.direction < Level)
            .Next("slows").HitsOn().KeepsFalling().Ends(LineEnd).KeysEndItAfter(LineRests, BreakBy.AnyKey);
    }

    /// <summary>Along the street her line goes on through everybody; upward it ends where her target is.</summary>
    private void Draw()
    {
        Effect("fxuse_pastella_000", _waist);
        float rise = Goal.Y - Hero.AimPosition.Y;
        _top = rise > Level ? Here.Y + rise : float.MaxValue;
    }
}
