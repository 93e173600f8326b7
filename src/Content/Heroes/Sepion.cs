namespace Varno.Content.Heroes;

/// <summary>One calm shot, and one leap with a paper knife, which cuts whoever he passes, too.</summary>
public class Sepion : HeroController
{
    private const float Shoots = 0.2f, Rests = 0.4f, Reads = 0.2f, LeapTimes = 10, Rise = 0.8f;
    private const int LeapTicks = 2;

    private bool _leaps;

    protected override void Skills()
    {
        Transform chest = ShootPoint(0, 0.4f, 0.95f);
        Skill(0, onRelease: true).Aims().Pays(Cost.AtStart).Speaks().After(Shoots, () => Shoot(chest)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Plays("flies").Holds("Knife").Hits().Starts(Leap).Until(() => Passed >= LeapTicks)
            .Next("swipes").HitsOn().Shows("fxuse_sepion_000").Starts(() =>
            {
                Hero.SetSpeed(0, 0);
                if (_leaps) Hero.IgnoreGravity = false;
            }).KeysEndItAfter(Reads, BreakBy.AnyKey);
    }

    /// <summary>In the air he is where he wants to be, and stays there. Off the ground he comes down again as he cuts.</summary>
    private void Leap()
    {
        Says(1);
        _leaps = Grounded;
        if (_leaps) Hero.SetSpeed((int)(LeapTimes * (int)Hero.direction * Motion.WalkSpeed), (int)(Rise * Motion.JumpSpeed));
    }
}
