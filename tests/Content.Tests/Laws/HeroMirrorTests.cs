using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A skill does the same whenever it is used, and to both sides.</summary>
[Trait("takes", "long")]
public sealed class HeroMirrorTests : PracticeFixture
{
    private const int Lasts = 110, Press = 3, SecondPress = 18, Few = 4, Two = 2;
    private const float Wall = 0.8f, Step = 0.25f;

    /// <summary>How far ahead of him the sandbags hang, and whether he has a wall at his back.</summary>
    private static readonly (string Name, float[] Ahead, bool HasWall)[] Rooms = [("near", [1.6f], false), ("far", [5], false), ("behind him", [-3], false), ("with a wall at his back", [1.6f, 4], true)];

    /// <summary>What a use has done: hits, and where the hero was in each tick.</summary>
    private readonly record struct Use(int Hits, Vector2[] Way);

    /// <summary>Air Mail's letters fall where chance lets them.</summary>
    private const int Letters = 16111;

    private SceneObject _wall = null!;

    [Fact]
    public void Every_skill_does_the_same_again_and_to_the_other_side()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys.Order())
        {
            Practise(id, Two);
            _wall = Block(Aside, 4, 1, 8);
            for (int slot = 0; slot < Keys.Length; slot++)
                foreach ((string name, float[] ahead, bool hasWall) in Rooms)
                {
                    Use first = Try(slot, ahead, hasWall, 1), again = Try(slot, ahead, hasWall, 1), left = Try(slot, ahead, hasWall, -1);
                    if (Pupil.PlayerSkills[slot].BulletData!.n_ID == Letters) continue;
                    string skill = $"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID}, target {name}:";
                    if (Difference(first, again) is { } fault) faults.Add($"{skill} {fault} the second time");
                    else if (Difference(again, left) is { } other) faults.Add($"{skill} {other} to the left");
                }
            GoHome();
        }
        Known.Only(faults, Known.MirroredSkills);
    }

    private static string? Difference(Use one, Use other)
    {
        // Whatever hits many times may count one more or less.
        if (Math.Abs(one.Hits - other.Hits) > Math.Max(one.Hits, other.Hits) / Few) return $"hits {one.Hits} times, and {other.Hits}";
        int tick = Array.FindIndex(one.Way, at => !other.Way.Any(then => Vector2.Distance(at, then) < Step));
        return tick < 0 ? null : $"leads to {one.Way[tick].X:0.0},{one.Way[tick].Y:0.0}, but not";
    }

    /// <summary>One use by a rested hero, with nothing left of earlier ones.</summary>
    private Use Try(int slot, float[] ahead, bool hasWall, int side)
    {
        _wall.Transform.Position = new(hasWall ? -side * Wall : Aside, Floor + 4, 0);
        WeaponStruct skill = Rest(slot, ahead, side);
        var way = new Vector2[Lasts];
        for (int tick = 0; tick < Lasts; tick++)
        {
            if (tick is 0 or Press) Keyboard.Feed(Keys[slot], tick == 0);
            // A charge goes off with the second press.
            if (tick == SecondPress && skill.ChargeTimer.IsStarted()) Keyboard.Feed(Keys[slot], true);
            if (tick == SecondPress + Press) Keyboard.Feed(Keys[slot], false);
            Ticks(1);
            Vector3 at = Pupil.Controller.LogicPosition.vec3;
            way[tick] = new(side * at.X, at.Y - Floor);
        }
        return new(Bags.Sum(bag => bag.Lost.Count), way);
    }
}
