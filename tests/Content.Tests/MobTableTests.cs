using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Every foe of the tables but the Wardens, as its row and its template make it, against a hero who stands on a floor.</summary>
public class MobTableTests : HeroFixture
{
    /// <summary>Seconds until a mob must have hurt whoever waits for it.</summary>
    private const float Patience = 12;
    private const int Stun = 60, Called = 3;

    private sealed class Guest : VarnoCharacter;

    private readonly Dictionary<int, MOB_TABLE> _mobs;
    private readonly Dictionary<int, SKILL_TABLE> _skills;

    public MobTableTests()
    {
        string? assets = Environment.GetEnvironmentVariable("VARNO_ASSETS");
        Assert.SkipWhen(assets is null, "./test builds the assets and names their folder");
        // Templates name classes that no code here does.
        System.Reflection.Assembly.Load("Varno.Content.Mobs");
        System.Reflection.Assembly.Load("Varno.Content.Bosses");
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(assets!, "content", "Designs", "VarnoData.bin")));
        _mobs = reader.DeserializeTableToClass<int, MOB_TABLE>("n_ID", nameof(MOB_TABLE));
        _skills = reader.DeserializeTableToClass<int, SKILL_TABLE>("n_ID", nameof(SKILL_TABLE));
    }

    [Fact]
    public void Every_mob_comes_and_hurts_and_leaves_nothing_behind()
    {
        MOB_TABLE[] rows = [.. _mobs.Values.Where(m => m.n_SP_FLAG == 0)];
        Assert.NotEmpty(rows);
        List<string> faults = [];
        foreach (MOB_TABLE row in rows)
        {
            Restart();
            Prepare();
            if (Fault(row) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_crowd_that_thinks_and_shoots_leaves_no_garbage()
    {
        const int Shot = 10009, Foes = 60, Shots = 300, Measured = 600;
        int[] kinds = [1011, 1021, 1031, 1041];
        Data.SKILL_TABLE_DICT[Shot] = new() { n_ID = Shot, s_MODEL = "thrown", n_EFFECT = 1, n_SPEED = 1, f_DISTANCE = 9999, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
        for (int i = 0; i < 4; i++)
        {
            Guest hero = Make<Guest>(i * 6 - 9);
            (hero.Hp, hero.MaxHp) = (100_000_000, 100_000_000);
            StageUpdate.runPlayers.Add(hero);
        }
        foreach (int kind in kinds) Ready(_mobs[kind]);
        VarnoBattleUtility.GlobalInvincible = true;
        for (int i = 0; i < Foes; i++)
        {
            MOB_TABLE row = _mobs[kinds[i % kinds.Length]];
            EnemyControllerBase foe = Templates.Find(row.s_MODEL)!.Copy().Get<EnemyControllerBase>()!;
            foe.sNetSerialID = $"foe{i}";
            foe.UpdateEnemyID(row.n_ID);
            foe.SetPositionAndRotation(new(i * 0.7f - 21, 0, 0), i % 2 == 0);
            foe.SetActive(true);
        }
        var pattern = new SceneObject("thrown") { Layer = Layers.Number("Bullet"), IsOn = false };
        pattern.Add<BoxCollider2D>().Size = new(0.3f, 0.3f);
        PoolManager.Instance.CreatePoolBaseLocal(pattern.Add<BasicBullet>(), "thrown", Shots);
        BulletBase[] shots = [.. Enumerable.Range(0, Shots).Select(_ => BulletBase.Take(Data.SKILL_TABLE_DICT[Shot])!)];
        foreach (BulletBase shot in shots) shot.UpdateBulletData(Data.SKILL_TABLE_DICT[Shot], "me");
        for (int i = 0; i < Shots; i++) shots[i].Active(From(i), i % 2 == 0 ? Vector3.UnitX : -Vector3.UnitX, Layers.Mask("Enemy"));
        Frames(2 * Measured);
        // No further than they have been: new ground costs memory once.
        for (int i = 0; i < Shots; i++) shots[i].Transform.Position = From(i);
        Frames(10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(Measured);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static Vector3 From(int i) => new(i % 50 - 25, 4 + i / 50, 0);
    }

    [Fact]
    public void A_lid_stops_what_comes_from_ahead_but_has_a_top()
    {
        const int LidCrab = 1041;
        Ready(_mobs[LidCrab]);
        Arrive();
        EnemyControllerBase crab = PoolManager.Instance.GetPoolObj<EnemyControllerBase>(_mobs[LidCrab].s_MODEL)!;
        crab.UpdateEnemyID(LidCrab);
        crab.SetPositionAndRotation(new(9, 0, 0), true);
        crab.SetActive(true);
        Frames(10);
        int Lost(float x, float y)
        {
            int before = crab.Hp;
            return before - crab.Hurt(new() { dmg = 1, S_Direction = Vector3.Normalize(new(x, y, 0)) });
        }
        Assert.Equal([0, 0, 1, 1], [Lost(1, 0), Lost(1, 0.5f), Lost(1, -1), Lost(-1, 0)]);
        Until(() => Lost(1, 0) > 0, 12);                                  // it lowers the lid to shoot
    }

    private string? Fault(MOB_TABLE row)
    {
        if (!Ready(row)) return "has no template with a controller";
        Hero hero = Arrive();
        (hero.Hp, hero.MaxHp) = (1_000_000, 1_000_000);
        StageUpdate.runPlayers.Add(hero);
        Data.CONDITION_TABLE_DICT[Stun] = new() { n_ID = Stun, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT, n_MAX_STACK = 1, n_DURATION = 1 };
        // Twice: the second life must not remember the first one, and begins with a stun.
        for (int life = 1; life <= 2; life++)
        {
            EnemyControllerBase foe = PoolManager.Instance.GetPoolObj<EnemyControllerBase>(row.s_MODEL)!;
            foe.sNetSerialID = "foe";
            foe.UpdateEnemyID(row.n_ID);
            foe.SetPositionAndRotation(new(4.5f, 0.5f, 0), true);
            foe.SetActive(true);
            if (life == 2) foe.selfBuffManager.AddBuff(Stun, 0, 0, 0);
            int health = hero.Hp;
            // Some only hurt whoever jumps over them, or into them, and not all of these last long.
            bool hurts = Happens(() => hero.Hp < health || !foe.InGame, Patience) && hero.Hp < health;
            if (!foe.InGame && !hurts)
            {
                foe.UpdateEnemyID(row.n_ID);
                foe.SetPositionAndRotation(new(4.5f, 0.5f, 0), true);
                foe.SetActive(true);
            }
            if (!hurts && !Happens(() => Above(foe, hero).Hp < health, Patience)) return $"didn't hurt in life {life}; it is at {foe.Transform.Position}";
            // What a boss has called and nobody can hurt goes with him.
            if (row.n_TYPE == Called) foe.Kill();
            if (!Happens(() => Beaten(foe), Patience)) return $"can't be beaten in life {life}";
            if (foe.ModelTransform is not null && !Scenes.FindAll<Piece3D>().Any(piece => !piece.Kinematic)) return "doesn't fall apart";
            Frames(240);
            if (foe.SceneObject.IsOn || Scenes.FindAll<Piece3D>().Length > 0) return "stays when it is beaten";
            if (Scenes.FindAll<CollideBullet>().Any(b => b.IsActivate)) return "leaves something that hurts";
            health = hero.Hp;
            Frames(120);
            if (hero.Hp < health) return "hurts when it is gone";
        }
        return null;
    }

    /// <summary>He comes down on it, once a second.</summary>
    private static Hero Above(EnemyControllerBase foe, Hero hero)
    {
        if (GameLogicUpdateManager.GameFrame % 20 == 0) hero.Controller.SetLogicPosition(foe.Controller.LogicPosition + new VInt3(0, 2500, 0));
        return hero;
    }

    /// <summary>Hits it as blades do: not while it is safe, and not where it has a shell.</summary>
    private static bool Beaten(EnemyControllerBase foe)
    {
        if (!foe.IsInvincible) foe.Hurt(new() { dmg = foe.MaxHp, wpnType = WeaponType.Melee });
        return !foe.IsAlive();
    }

    private static bool Happens(Func<bool> what, float within)
    {
        for (float left = within; left > 0; left -= 1 / 60f)
        {
            if (what()) return true;
            Frames();
        }
        return false;
    }

    /// <summary>Makes pools of the foe and all that it throws.</summary>
    private bool Ready(MOB_TABLE row)
    {
        StageHelper.Instance.bEnemyActive = true;
        StageUpdate.bIsHost = true;
        Data.MOB_TABLE_DICT[row.n_ID] = row;
        foreach ((int id, SKILL_TABLE skill) in _skills) Data.SKILL_TABLE_DICT.TryAdd(id, skill);
        foreach (SKILL_TABLE skill in VarnoTableHelper.Instance.GetEnemyAllSkillData(row))
            if (skill.s_MODEL is not ("" or "null" or "DUMMY"))
            {
                SceneObject shot = EffectLibrary.Build(skill.s_MODEL).Copy();
                PoolManager.Instance.CreatePoolBaseLocal(shot.Get<BulletBase>() ?? shot.Add<BasicBullet>(), skill.s_MODEL, 3);
            }
        if (Templates.Find(row.s_MODEL)?.Copy().Get<EnemyControllerBase>() is not { } foe) return false;
        PoolManager.Instance.CreatePoolBaseLocal(foe, row.s_MODEL, 1);
        return true;
    }
}
