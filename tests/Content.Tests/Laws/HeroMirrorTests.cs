using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A skill does the same whenever it is used, and to both sides.</summary>
[Trait("takes", "long")]
public sealed class HeroMirrorTests : PracticeFixture
{
    private const int Seed = 7, Lasts = 110, Press = 3, SecondPress = 18, Settles = 10, Patience = 160, Few = 4;
    /// <summary>A place of its own, high above the stage: the middle is the world's, so that both sides are alike to the last digit.</summary>
    private const float Floor = 300, Width = 50, Wall = 0.8f, Away = 500, Step = 0.25f, FrameTime = 200 / 4096f;

    /// <summary>How far ahead of him the sandbags hang, and whether he has a wall at his back.</summary>
    private static readonly (string Name, float[] Ahead, bool HasWall)[] Rooms = [("near", [1.6f], false), ("far", [5], false), ("behind him", [-3], false), ("with a wall at his back", [1.6f, 4], true)];

    /// <summary>What a use has done: hits, and where the hero was in each tick.</summary>
    private readonly record struct Use(int Hits, Vector2[] Way);

    /// <summary>Air Mail's letters fall where chance lets them.</summary>
    private const int Letters = 16111;

    private VarnoCharacter _hero = null!;
    private Sandbag[] _bags = [];
    private SceneObject _wall = null!;

    [Fact]
    public void Every_skill_does_the_same_again_and_to_the_other_side()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys.Order())
        {
            Practise(id);
            for (int slot = 0; slot < Keys.Length; slot++)
                foreach ((string name, float[] ahead, bool hasWall) in Rooms)
                {
                    Use first = Try(slot, ahead, hasWall, 1), again = Try(slot, ahead, hasWall, 1), left = Try(slot, ahead, hasWall, -1);
                    if (_hero.PlayerSkills[slot].BulletData!.n_ID == Letters) continue;
                    string skill = $"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {_hero.PlayerSkills[slot].BulletData!.n_ID}, target {name}:";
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

    private void Practise(int id)
    {
        _hero = Enter(id);
        Block(0, -1, Width, 2);
        _wall = Block(Away, 4, 1, 8);
        _bags = [Hang(default), Hang(default)];
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -Width / 2, fMaxX = Width / 2, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        Stand(1);
        Ticks(4 * Settles);
    }

    private static SceneObject Block(float x, float y, float width, float height)
    {
        var block = new SceneObject("block") { Layer = Layers.Number("Block") };
        block.Transform.Position = new(x, Floor + y, 0);
        block.Add<BoxCollider2D>().Size = new(width, height);
        return block;
    }

    /// <summary>One use by a rested hero, with nothing left of earlier ones.</summary>
    private Use Try(int slot, float[] ahead, bool hasWall, int side)
    {
        WeaponStruct skill = _hero.PlayerSkills[slot];
        Ticks(Settles);
        for (int i = 0; i < Patience && !Rests(_hero); i++) Ticks(1);
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        foreach (PetControllerBase pet in Fight.Now.Others.OfType<PetControllerBase>().ToArray()) pet.Leave();
        _hero.selfBuffManager.ClearBuff();
        for (int i = 0; i < _bags.Length; i++) _bags[i].Transform.Position = new(i < ahead.Length ? side * ahead[i] : Away * (i + 2), Floor + 1, 0);
        _wall.Transform.Position = new(hasWall ? -side * Wall : Away, Floor + 4, 0);
        Stand(side);
        Ticks(Settles);
        Stand(side);
        if (skill.LastUseTimer.IsStarted()) skill.LastUseTimer.SetTime(100_000);
        (skill.MagazineRemain, skill.ForceLock, skill.Reload_index, _hero.Hp) = (skill.BulletData!.n_MAGAZINE, false, 0, _hero.MaxHp);
        Fight.Now.Seed = Seed;
        foreach (Sandbag bag in _bags)
        {
            bag.Lost.Clear();
            bag.selfBuffManager.ClearBuff();
        }
        var way = new Vector2[Lasts];
        for (int tick = 0; tick < Lasts; tick++)
        {
            if (tick is 0 or Press) Keyboard.Feed(Keys[slot], tick == 0);
            // A charge goes off with the second press.
            if (tick == SecondPress && skill.ChargeTimer.IsStarted()) Keyboard.Feed(Keys[slot], true);
            if (tick == SecondPress + Press) Keyboard.Feed(Keys[slot], false);
            Ticks(1);
            Vector3 at = _hero.Controller.LogicPosition.vec3;
            way[tick] = new(side * at.X, at.Y - Floor);
        }
        return new(_bags.Sum(bag => bag.Lost.Count), way);
    }

    private void Stand(int side)
    {
        _hero.Controller.SetLogicPosition(new(new Vector3(0, Floor, 0)));
        (_hero.direction, _hero.Velocity) = ((CharacterDirection)side, VInt3.zero);
        _hero.UpdateDirection();
    }

    /// <summary>Frames as long as a tick.</summary>
    private static void Ticks(int count) => Frames(count, FrameTime);
}
