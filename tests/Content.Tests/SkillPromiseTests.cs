using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What a skill's text promises, against people who stand where it counts: behind, above, in a row, or far away.</summary>
public sealed class SkillPromiseTests : PracticeFixture
{
    private const float Floor = 300, Width = 60, FrameTime = 200 / 4096f;
    private const int Settles = 10, Patience = 60, Many = 99;

    /// <summary>A hero's skill, by the order of his keys, and how it is used: which of its changes is chosen, for how many ticks its key is held, and how often it is pressed.</summary>
    private readonly record struct Use(string Hero, int Slot, int Choice = 0, int Holds = 3, int Presses = 1, int Lasts = 60);
    /// <summary>Somebody beside the hero, above 0 ahead and above the floor, and how often he must be hit.</summary>
    private readonly record struct Foe(float X, float Y, int Least, int Most = Many);

    private static readonly (Use Use, Foe[] Foes)[] Promises =
    [
        (new("Velura", 0), [new(-3, 1, 1)]),
        (new("Brula", 1), [new(2.5f, 1, 1, 1), new(6, 1, 1, 1)]),
        (new("Ferra", 0), [new(2.5f, 1, 1, 1), new(6, 1, 1, 1)]),
        (new("Ferra", 0, Presses: 2), [new(7.5f, 1, 2, 2)]),
        (new("Sapona", 0, Choice: 1, Lasts: 120), [new(2, 1, 4)]),
        (new("Sapona", 0, Choice: 1, Lasts: 120), [new(9, 1, 4)]),
        (new("Carmin", 1), [new(-3, 1, 1)]),
        (new("Bisca", 1), [new(-2, 1, 1)]),
        (new("SweepVermil", 1), [new(-1, 3, 1)]),
        (new("Trass", 1), [new(5, 4.5f, 2, 2)]),
        (new("Trass", 1), [new(1, 3, 2, 2)]),
        (new("Trass", 1), [new(-4, 1, 2, 2)]),
        (new("LongReach", 0, Choice: 1), [new(3, 1, 2, 3)]),
        (new("LongReach", 0, Choice: 2), [new(5, 1, 1, 1), new(6.2f, 1, 1, 1)]),
        (new("LongReach", 0, Choice: 3), [new(2, 1, 1, 1), new(5, 1, 1, 1)]),
        (new("Kelpa", 1, Holds: 16, Lasts: 130), [new(1.6f, 1, 8)]),
        (new("Tepido", 1), [new(3, 3.5f, 2, 2)]),
        (new("Pastella", 1), [new(-3, 1, 1, 1)]),
        (new("Pastella", 1), [new(3, 4, 1, 1)]),
        (new("OverfiredVermil", 1, Lasts: 140), [new(1.6f, 1, 4)]),
        (new("OverfiredSinopa", 1, Lasts: 120), [new(3, 1, 6)]),
        (new("Dolia", 1), [new(-4, 1, 1)]),
        (new("Gambo", 1, Choice: 3), [new(4, 1, 2)]),
    ];

    private VarnoCharacter _hero = null!;

    [Fact]
    public void Skills_do_what_they_promise()
    {
        Begin();
        List<string> faults = [];
        foreach (var promises in Promises.GroupBy(promise => promise.Use.Hero))
        {
            Practise(Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == promises.Key).n_ID);
            foreach ((Use use, Foe[] foes) in promises)
            {
                int[] hits = Try(use, foes);
                for (int i = 0; i < foes.Length; i++)
                    if (hits[i] < foes[i].Least || hits[i] > foes[i].Most) faults.Add($"{use}: hits the one at {foes[i].X}, {foes[i].Y} {hits[i]} times");
            }
            GoHome();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private void Practise(int id)
    {
        _hero = Enter(id);
        var floor = new SceneObject("floor") { Layer = Layers.Number("Block") };
        floor.Transform.Position = new(0, Floor - 1, 0);
        floor.Add<BoxCollider2D>().Size = new(Width, 2);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -Width / 2, fMaxX = Width / 2, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        Stand();
        Ticks(4 * Settles);
    }

    private int[] Try(Use use, Foe[] foes)
    {
        WeaponStruct skill = _hero.PlayerSkills[use.Slot];
        skill.EnhanceEXIndex = use.Choice;
        _hero.Control!.SlotsReady();
        Sandbag[] bags = [.. foes.Select(foe => Hang(new(foe.X, Floor + foe.Y, 0)))];
        Stand();
        Ticks(Settles);
        if (skill.LastUseTimer.IsStarted()) skill.LastUseTimer.SetTime(100_000);
        skill.MagazineRemain = skill.BulletData!.n_MAGAZINE;
        for (int press = 0; press < use.Presses; press++)
        {
            Keyboard.Feed(Keys[use.Slot], true);
            Ticks(use.Holds);
            Keyboard.Feed(Keys[use.Slot], false);
            Ticks(2);
            for (int i = 0; i < Patience && !Rests(_hero); i++) Ticks(1);
        }
        Ticks(use.Lasts);
        int[] hits = [.. bags.Select(bag => bag.Lost.Count)];
        foreach (Sandbag bag in bags) EngineObject.Remove(bag.SceneObject);
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        foreach (PetControllerBase pet in Fight.Now.Others.OfType<PetControllerBase>().ToArray()) pet.Leave();
        _hero.selfBuffManager.ClearBuff();
        Ticks(Settles);
        return hits;
    }

    private void Stand()
    {
        _hero.Controller.SetLogicPosition(new(new Vector3(0, Floor, 0)));
        (_hero.direction, _hero.Velocity, _hero.Hp) = (CharacterDirection.RIGHT, VInt3.zero, _hero.MaxHp);
        _hero.UpdateDirection();
    }

    /// <summary>Frames as long as a tick.</summary>
    private static void Ticks(int count) => Frames(count, FrameTime);
}
