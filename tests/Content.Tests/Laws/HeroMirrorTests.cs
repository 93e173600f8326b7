namespace Varno.Content.Tests;

/// <summary>A skill does the same whenever it is used, and to both sides.</summary>
[Trait("takes", "long")]
public sealed class HeroMirrorTests : PracticeFixture
{
    private const int Few = 4;
    private const float Step = 0.25f;
    /// <summary>Air Mail's letters fall where chance lets them.</summary>
    private const int Letters = 16111;

    /// <summary>How far ahead of him the sandbags hang, and whether he has a wall at his back.</summary>
    private static readonly (string Name, Vector2[] Foes, bool HasWall)[] Rooms =
        [("near", [new(1.6f, 0)], false), ("far", [new(5, 0)], false), ("behind him", [new(-3, 0)], false), ("with a wall at his back", [new(1.6f, 0), new(4, 0)], true)];

    [Fact]
    public void Every_skill_does_the_same_again_and_to_the_other_side()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys.Order())
        {
            Practise(id);
            for (int slot = 0; slot < Keys.Length; slot++)
                foreach ((string name, Vector2[] foes, bool hasWall) in Rooms)
                {
                    Outcome first = Try(slot, foes, 1, hasWall), again = Try(slot, foes, 1, hasWall), left = Try(slot, foes, -1, hasWall);
                    if (Pupil.PlayerSkills[slot].BulletData!.n_ID == Letters) continue;
                    string skill = $"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID}, target {name}:";
                    if (Difference(first, again) is { } fault) faults.Add($"{skill} {fault} the second time");
                    else if (Difference(again, left) is { } other) faults.Add($"{skill} {other} to the left");
                }
            GoHome();
        }
        Faults.None(faults);
    }

    private static string? Difference(Outcome one, Outcome other)
    {
        // Whatever hits many times may count one more or less.
        if (Math.Abs(one.All - other.All) > Math.Max(one.All, other.All) / Few) return $"hits {one.All} times, and {other.All}";
        int tick = Array.FindIndex(one.Way, at => !other.Way.Any(then => Vector2.Distance(at, then) < Step));
        return tick < 0 ? null : $"leads to {one.Way[tick].X:0.0},{one.Way[tick].Y:0.0}, but not";
    }
}
