namespace Varno.Content.Heroes;

/// <summary>Like her colleague, but she lets nobody come near.</summary>
public class Sinopa : Cobalt
{
    protected override float WriteTime => 0.833f;
    protected override Occasion ShowsReport => Occasion.None;

    protected override void Report()
    {
        Surround();
        Pay();
    }

    /// <summary>There is no room for the one at her shoulder.</summary>
    protected override void PutAway() => Dismiss(Pets<FollowingPet>());
}
