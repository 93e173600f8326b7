namespace Varno.Content.Heroes;

/// <summary>One hot shot on the way. Then lightning strikes left and right of where he called it, farther each time, whatever becomes of him.</summary>
public class ZafferThunder : HeroController
{
    private const float StrikesAt = 0.2f, Rests = 0.67f, Step = 1.5f;
    private const int Pairs = 4, Pause = 4;

    private (SKILL_TABLE Row, WeaponStruct Slot, Vector3 Middle) _storm;
    private int _left, _next;

    protected override void Skills()
    {
        Transform spout = ShootPoint(0, 0.5f, 1);
        Release(0, () => ShootNow(0, spout));
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("bursts").Starts(() =>
        {
            Says(1);
            // It strikes him first.
            Effect("fxuse_zafferthunder_000", Hero.Transform);
        }).After(StrikesAt, () =>
        {
            (_storm, _left, _next) = ((Row, Running, Here), Pairs, NowFrame);
            Pay();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    public override bool Board(RideBaseObj ride)
    {
        _left = 0;
        return base.Board(ride);
    }

    protected override void OnLogicUpdate()
    {
        if (_left == 0 || NowFrame < _next) return;
        _next = NowFrame + Pause;
        float reach = Step * (Pairs - --_left - 0.5f);
        for (int side = -1; side <= 1; side += 2) ShootRow(_storm.Slot, _storm.Row, Street.Under(Street.FarAlong(_storm.Middle, side * reach)), Ahead);
    }
}
