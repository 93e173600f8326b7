namespace Varno.Content.Tests;

/// <summary>Whoever fights does the same to both sides.</summary>
[Trait("takes", "55 s")]
public class MirrorTests : DuelFixture
{
    private const int Fight = 15 * Second, Often = 5;
    private const float Clearly = 1.25f;

    /// <summary>Small weights always fall from the left to the right.</summary>
    private const string Sweeps = "Pell: Skill2";
    /// <summary>It always comes from the right.</summary>
    private const string ComesFromTheRight = "Ladle Swallow";
    /// <summary>They have places of their own in the room: a right shutter that must stand first, a corner above and one below.</summary>
    private static readonly string[] Settled = ["Fyr", "Stipp"];

    /// <summary>Where they meet again when a fight wasn't like its mirrored one.</summary>
    private static readonly Place[] Others = [.. from hero in (float[])[-2, 2] from away in (float[])[2, 4, 6, 8] select new Place(1, hero, away)];

    /// <summary>In the open, and with a wall at the Warden's back and a ledge above him.</summary>
    private static readonly Place[] Rooms = [new(1), new(1, 8)];

    [Fact]
    public void A_small_foe_hits_as_often_to_the_left_as_to_the_right()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(static row => row.s_NAME != ComesFromTheRight))
            foreach (bool walks in (bool[])[false, true])
                if (Difference(Fights(row, new(1, Walks: walks)), Fights(row, new(-1, Walks: walks))) is not null
                    && Favours(Others.Select(at => (Hits(Fights(row, at with { Walks = walks })), Hits(Fights(row, at with { Side = -1, Walks = walks }))))) is { } fault)
                    faults.Add($"{row.n_ID} {row.s_NAME} {fault}{(walks ? ", where somebody walks" : "")}");
        Faults.None(faults);
    }

    [Fact]
    public void A_Warden_hits_with_each_move_as_often_to_the_left_as_to_the_right()
    {
        List<string> faults = [];
        foreach ((MOB_TABLE row, Place place) in Kinds(wardens: true).SelectMany(row => Rooms.Where(place => place.Hero == 0 || !Settled.Contains(row.s_NAME)).Select(place => (row, place))))
        {
            Dictionary<string, List<Moment>> left = AllMoves(row, place), right = AllMoves(row, place with { Side = -1 });
            // Some have a move for each hand.
            string[] odd = [.. left.Keys.Where(move => !right.Values.Any(other => Difference(left[move], other) is null))];
            if (odd.Length == 0) continue;
            var fights = Near(place).Select(at => (Left: AllMoves(row, at, odd), Right: AllMoves(row, at with { Side = -1 }, odd))).ToArray();
            foreach (string move in odd)
                if (Favours(fights.Select(f => (Hits(f.Left.GetValueOrDefault(move, [])), Hits(f.Right.GetValueOrDefault(move, []))))) is { } fault && $"{row.s_NAME}: {move}" is var who and not Sweeps) faults.Add($"{row.n_ID} {who} {fault}");
        }
        Faults.None(faults);
    }

    /// <summary>Chance favours now one side, now the other. Whatever always favours the same one, and clearly, is a fault.</summary>
    private static string? Favours(IEnumerable<(int Left, int Right)> fights)
    {
        (int Left, int Right)[] all = [.. fights];
        int wins = all.Count(f => f.Left > f.Right), losses = all.Count(f => f.Left < f.Right), left = all.Sum(f => f.Left), right = all.Sum(f => f.Right);
        return Math.Max(wins, losses) >= Often && Math.Min(wins, losses) == 0 && Math.Max(left, right) > Clearly * Math.Min(left, right) ? $"hits {left} times to the left and {right} times to the right" : null;
    }

    private static IEnumerable<Place> Near(Place place) => place.Hero == 0 ? Others : from hero in (float[])[4, 6, 8, 9] from away in (float[])[3, 4] select new Place(1, hero, away);

    private List<Moment> Fights(MOB_TABLE row, Place place)
    {
        Begin();
        return Watch(Meet(row, place), place, Fight);
    }
}
