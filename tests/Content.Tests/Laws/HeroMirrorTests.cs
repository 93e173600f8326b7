using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A skill does the same whenever it is used, and to both sides: each sort of it, with all of its steps. Moonstrikes do so, too.</summary>
[Trait("takes", "55 s")]
public sealed class HeroMirrorTests : PracticeFixture
{
    private const int Few = 4;
    private const float Step = 0.25f;
    /// <summary>Air Mail's letters fall where chance lets them.</summary>
    private const int Letters = 16111;

    /// <summary>When the key is pressed: for all steps of a combo, and for those that a full charge opens.</summary>
    private static readonly int[] Combo = [0, 24, 48], Charged = [0, 50, 62, 76];

    /// <summary>How far ahead of him the sandbags hang, and whether he has a wall at his back.</summary>
    private static readonly (string Name, Vector2[] Foes, bool HasWall)[] Rooms =
        [("near", [new(1.6f, 0)], false), ("far", [new(5, 0)], false), ("behind him", [new(-3, 0)], false), ("with a wall at his back", [new(1.6f, 0), new(4, 0)], true)];

    [Fact]
    public void Every_skill_does_the_same_again_and_to_the_other_side()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in HeroIds())
        {
            Practise(id);
            foreach ((_, int slot) in EachSort(Pupil))
            {
                WeaponStruct skill = Pupil.PlayerSkills[slot];
                if (skill.BulletData!.n_ID == Letters) continue;
                string name = $"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {skill.BulletData.n_ID}";
                Compare(name, slot, [], faults);
                if (Array.Exists(skill.FastBulletDatas, row => row.n_COMBO_SKILL != 0)) Compare(name + " to its last step", slot, skill.ChargeTime.Length > 1 ? Charged : Combo, faults);
            }
            GoHome();
        }
        Faults.None(faults);
    }

    [Fact]
    public void Every_Moonstrike_does_the_same_again_and_to_the_other_side()
    {
        Begin();
        List<string> faults = [];
        Practise(1);
        foreach (FS_TABLE row in Data.FS_TABLE_DICT.Values.DistinctBy(row => row.n_FS_ID))
        {
            Wield(row);
            if (Compare($"Moonstrike {row.n_FS_ID}", Strike, [0], faults) == 0) faults.Add($"Moonstrike {row.n_FS_ID} hits nobody");
        }
        Faults.None(faults);
    }

    /// <summary>How often it has hit in all.</summary>
    private int Compare(string skill, int slot, int[] presses, List<string> faults)
    {
        int hits = 0;
        foreach ((string room, Vector2[] foes, bool hasWall) in Rooms)
        {
            Outcome first = Try(slot, foes, 1, hasWall, presses: presses), again = Try(slot, foes, 1, hasWall, presses: presses), left = Try(slot, foes, -1, hasWall, presses: presses);
            if (Difference(first, again) is { } fault) faults.Add($"{skill}, target {room}: {fault} the second time");
            else if (Difference(again, left) is { } other) faults.Add($"{skill}, target {room}: {other} to the left");
            hits += first.All;
        }
        return hits;
    }

    private static string? Difference(Outcome one, Outcome other)
    {
        // Whatever hits many times may count one more or less.
        if (Math.Abs(one.All - other.All) > Math.Max(one.All, other.All) / Few) return $"hits {one.All} times, and {other.All}";
        int tick = Array.FindIndex(one.Way, at => !other.Way.Any(then => Vector2.Distance(at, then) < Step));
        return tick < 0 ? null : $"leads to {one.Way[tick].X:0.0},{one.Way[tick].Y:0.0}, but not";
    }
}
