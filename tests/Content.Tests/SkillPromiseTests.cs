using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What a skill's text promises, against people who stand where it counts: behind, above, in a row, or far away.</summary>
public sealed class SkillPromiseTests : PracticeFixture
{
    private const float Floor = 300, Width = 60, FrameTime = 200 / 4096f;
    private const int Settles = 10, Patience = 60, Many = 99;

    /// <summary>
    /// A hero's skill, by the order of his keys, and how it is used: which of its changes is chosen, for how many ticks its key is held, how often it is pressed,
    /// how high the room is, and whether somebody hits him meanwhile.
    /// </summary>
    private readonly record struct Use(string Hero, int Slot, int Choice = 0, int Holds = 3, int Presses = 1, int Lasts = 60, float Roof = 30, bool IsHit = false);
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
        (new("Galena", 0, Presses: 2), [new(5, 1, 1, 1)]),
        (new("Galena", 0, Choice: 1), [new(2, 1, 3)]),
        (new("NewHouse", 0, Choice: 1), [new(5, 1, 1)]),
        (new("NewHouse", 0, Presses: 2), [new(5, 1, 1, 1)]),
        (new("Ivora", 0, Presses: 2), [new(5, 1, 1, 1)]),
        (new("Gambo", 0, Presses: 2), [new(5, 1, 1, 1)]),
        (new("LateRound", 0, Presses: 2), [new(5, 1, 1, 1)]),
        (new("Garanza", 1), [new(0.6f, 1, 1)]),
        (new("Muffel", 1, Presses: 2), [new(8, 1, 1)]),
        (new("Sleepwalk", 1, IsHit: true), [new(-2, 1, 1)]),
        (new("LongReach", 1, IsHit: true), [new(-3, 1, 1)]),
        (new("BoraxHarbour", 0, Roof: 2, Lasts: 120), [new(3, 1, 3)]),
    ];

    private VarnoCharacter _hero = null!;
    private Transform _roof = null!;

    [Fact]
    public void Skills_do_what_they_promise()
    {
        Begin();
        List<string> faults = [];
        foreach (var promises in Promises.GroupBy(promise => promise.Use.Hero))
        {
            Practise(Id(promises.Key));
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

    [Fact]
    public void A_shot_on_the_way_doesnt_end_a_dash()
    {
        Begin();
        Practise(Id("SweepVermil"));
        Hang(new(-3, Floor + 1, 0));
        float plain = Dash(false), shooting = Dash(true);
        Assert.Equal(plain, shooting, 0.3f);

        float Dash(bool shoots)
        {
            Stand();
            Ticks(Settles);
            foreach (string key in (string[])["D", "Right"]) Keyboard.Feed(key, true);
            Ticks(3);
            if (shoots) Keyboard.Feed(Keys[0], true);
            Ticks(3);
            Keyboard.Feed(Keys[0], false);
            Ticks(4);
            Assert.Equal(shoots, _hero.PlayerSkills[0].MagazineRemain < 1);
            float way = _hero.Transform.Position.X;
            foreach (string key in (string[])["D", "Right"]) Keyboard.Feed(key, false);
            Ticks(Patience);
            return way;
        }
    }

    [Fact]
    public void Stopp_does_once_whatever_his_master_does_with_a_gun_or_a_blade()
    {
        const int Bark = 23017, Times = 4;
        Begin();
        Practise(Id("StoppRutil"));
        List<int> barks = [];
        foreach (WeaponStruct weapon in _hero.PlayerWeapons)
        {
            (int count, HashSet<BulletBase> flying) = (0, []);
            for (int i = 0; i < Times * 2; i++)
            {
                Keyboard.Feed("A", i % 2 == 0);
                for (int tick = 0; tick < Settles; tick++)
                {
                    Ticks(1);
                    HashSet<BulletBase> now = [.. Fight.Now.Bullets.Where(shot => shot.GetBulletData.n_ID == Bark)];
                    count += now.Count(shot => !flying.Contains(shot));
                    flying = now;
                }
            }
            barks.Add(count);
            Keyboard.Feed("R", true);
            Ticks(2);
            Keyboard.Feed("R", false);
            Ticks(Patience);
        }
        Assert.Equal([Times, Times], barks);
    }

    private static int Id(string name) => Data.CHARACTER_TABLE_DICT.Values.First(row => row.s_NAME == name).n_ID;

    private void Practise(int id)
    {
        _hero = Enter(id);
        Block(Floor - 1);
        _roof = Block(Floor);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -Width / 2, fMaxX = Width / 2, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        Stand();
        Ticks(4 * Settles);
    }

    private static Transform Block(float height)
    {
        var block = new SceneObject("block") { Layer = Layers.Number("Block") };
        block.Transform.Position = new(0, height, 0);
        block.Add<BoxCollider2D>().Size = new(Width, 2);
        return block.Transform;
    }

    private int[] Try(Use use, Foe[] foes)
    {
        WeaponStruct skill = _hero.PlayerSkills[use.Slot];
        skill.EnhanceEXIndex = use.Choice;
        _hero.Control!.SlotsReady();
        Sandbag[] bags = [.. foes.Select(foe => Hang(new(foe.X, Floor + foe.Y, 0)))];
        _roof.Position = new(0, Floor + use.Roof + 1, 0);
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
            if (use.IsHit) _hero.Control.GuardCalculate(new());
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
