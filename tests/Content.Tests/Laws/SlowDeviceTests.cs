namespace Varno.Content.Tests;

/// <summary>However many pictures a second a device draws, a Warden's move hits the same people.</summary>
[Trait("takes", "65 s")]
public class SlowDeviceTests : DuelFixture
{
    private const int Lingers = 2 * Second, Clearly = 3;

    /// <summary>Here Tapp's tail, or that of a copy that is still there, is at a wall that stops shots. His own rooms have none.</summary>
    private static readonly string[] AtWall = ["WallMoveTop", "WallToFall"];

    private static readonly Place[] Places = [.. from hero in (float[])[0, -8] from away in (float[])[2, 5, 9, 12] select new Place(1, hero, away)];

    [Fact]
    public void Moves_hit_alike_on_slow_and_fast_devices()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: true))
        {
            Dictionary<string, int> fast = Hits(row, 1 / 144f), slow = Hits(row, 1 / 30f);
            faults.AddRange(fast.Where(move => !AtWall.Contains(move.Key) && Math.Abs(move.Value - slow.GetValueOrDefault(move.Key)) >= Clearly)
                .Select(move => $"{row.n_ID} {row.s_NAME}: {move.Key} hits at {move.Value} of {Places.Length} places with 144 pictures a second, and at {slow.GetValueOrDefault(move.Key)} with 30"));
        }
        Faults.None(faults);
    }

    /// <summary>At how many places each of his moves hits.</summary>
    private Dictionary<string, int> Hits(MOB_TABLE row, float picture)
    {
        Picture = picture;
        return (from place in Places from move in AllMoves(row, place, lingers: Lingers, untilHit: true) group Hits(move.Value) > 0 by move.Key).ToDictionary(move => move.Key, move => move.Count(hit => hit));
    }
}
