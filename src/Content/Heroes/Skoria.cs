namespace Varno.Content.Heroes;

/// <summary>A dash and a cut, then his lodgers fly. What comes out of the ground is soot.</summary>
public class Skoria : HeroController
{
    private const float Starts = 0.133f, Cuts = 0.234f, CutTime = 0.667f, CutRests = 0.434f, ArmsLength = 1.1f,
        Frees = 0.155f, FreeTime = 0.444f, FreeRests = 0.3f, Bursts = 0.35f, BurstTime = 1, BurstRests = 0.8f;

    protected override void Skills()
    {
        Transform hood = ShootPoint(0, 0.3f, 1.5f);
        // The cut costs nothing yet: it is paid for with the lodgers, or when their time is over.
        Skill(0).Aims().KeepsFacing().Pays(Cost.ByHand).Plays("winds").Holds("Vane").Speaks().Ends(Starts)
            .Next("flies").Shows("fxuse_skoria_000").ClosesIn()
            .Next("cuts").Starts(() =>
            {
                // He has leapt right into him, and whoever came toward him would be behind him by the time of the cut.
                if (Find(Row.f_DISTANCE)?.AimPosition is { } target && MathF.Abs(target.X - Here.X) < ArmsLength) StepBack(ArmsLength, target);
            }).After(Cuts, () =>
            {
                StrikeAhead();
                TellUse();
                OpenNextStep();
            }).Ends(CutTime).KeysEndItAfter(CutRests, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).Aims().Holds("Vane").Starts(() => PlayVoiceSE(Voice.SKILL3)).After(Frees, () =>
        {
            Shoot(hood);
            OpenNextStep();
        }).Ends(FreeTime).KeysEndItAfter(FreeRests, BreakBy.AnyKey);
        Strikes(1, "bursts", Bursts, BurstRests, place: 0).GathersLight().Holds("Vane").Ends(BurstTime);
    }
}
