namespace Varno.Content.Heroes;

/// <summary>Charges a blob of paint. For the other hand there are four tools, and the player has chosen one: a brush that helps, a blue blot, a green puddle, or a yellow stroke.</summary>
public class Gambo : HeroController
{
    private const int Brush = 19311, Blue = 19312, Green = 19313, Yellow = 19314;
    private const float Squirts = 0.1f, SquirtRests = 0.33f, Paints = 0.25f, PaintTime = 0.7f, PaintRests = 0.45f, Strokes = 0.15f, StrokeRests = 0.31f;

    private int _tool;

    public override void SlotsReady() => _tool = InitEnhanceSkill(1, Brush, Blue, Green, Yellow);

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.5f, 1);
        ChargingGun(0, Voice.SKILL1, new("SkillSE_GAMBO", "gam_charge_lp", "gam_charge_stop"), always: true)
            .StandsStill().Aims().Speaks().At(Squirts, () => Shoot(hand)).KeysEndItAfter(SquirtRests, BreakBy.OtherKeys);
        SkillPhase blot = Keyless(1).Aims().GathersLight().Speaks().At(Squirts, () => Shoot(hand)).KeysEndItAfter(SquirtRests, BreakBy.OtherKeys);
        SkillPhase puddle = Keyless(1).Aims().GathersLight().Speaks().After(Paints, () => ShootThere(onStreet: true)).Ends(PaintTime).KeysEndItAfter(PaintRests, BreakBy.AnyKey);
        SkillPhase stroke = Keyless(1).Aims().GathersLight().KeepsFacing().AimsAnew().Plays("swipes").Holds("Stroke").Speaks().After(Strokes, StrikeAhead).KeysEndItAfter(StrokeRests, BreakBy.AnyKey);
        Press(1, () =>
        {
            if (_tool is > 0 and < 4) Start(1, _tool == 1 ? blot : _tool == 2 ? puddle : stroke);
            else CallNow(1);
        });
    }
}
