namespace Varno.Content.Heroes;

/// <summary>Rushes with eggs all around her, and leaves one behind. She forgets which.</summary>
public class EggHunt : HeroController
{
    private const float Faster = 4, Lasts = 0.25f, Rests = 0.05f;
    /// <summary>The one that lies in wait.</summary>
    private const int Lost = 1111;

    protected override void Skills()
    {
        Skill(0).KeepsFacing().Plays("winds").Trails("winds_egghunt").Speaks()
            .Next("flies").Hits().Trails("rush_egghunt").Starts(() =>
            {
                for (int i = 0; i < RingPet.Around; i++) SummonLink();
            }).Dashes(Faster, Lasts)
            .Next("slows").Starts(() => CallPet(Lost, false)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        CallsNow(1);
    }
}
