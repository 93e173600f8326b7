namespace Varno.Content.Heroes;

/// <summary>Charges a blob of paint. For the other hand there are four tools, and the player has chosen one: his brush, blue, green or yellow.</summary>
public class Gambo : HeroController
{
    private const int Brush = 19311, Blue = 19312, Green = 19313, Yellow = 19314;
    private const float Paints = 0.25f, PaintTime = 0.7f, Rests = 0.45f;

    private bool _callsBrush;

    public override void SlotsReady() => _callsBrush = InitEnhanceSkill(1, Brush, Blue, Green, Yellow) is not (> 0 and < 4);

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.5f, 1);
        Buster(0, Voice.SKILL1, new("SkillSE_GAMBO", "gam_charge_lp", "gam_charge_stop"), always: true);
        SkillPhase paints = Keyless(1).Aims().Starts(() => Says(1)).Acts(Paints, () => Shoot(hand)).Ends(PaintTime).Breaks(Rests, BreakBy.AnyKey);
        Press(1, () =>
        {
            if (_callsBrush) CallNow(1);
            else Start(1, paints);
        });
    }
}
