using Varno.Battle;
using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Bench;

/// <summary>What a crowded battle decides in a tick: heroes, foes who think, and shots that look for targets. Nothing is drawn.</summary>
internal sealed class CrowdedFight : Benchmark
{
    private const int Heroes = 4, Foes = 60, Shots = 300, Shot = 10001;
    private const float Tick = 200 / 4096f;
    private static readonly (string Template, int Row)[] Kinds = [("enemy_jar_hopper", 1031), ("enemy_lid_crab", 1041), ("enemy_wheel_gunner", 1021), ("enemy_lamp_moth", 1011)];

    private readonly List<Transform> _bodies = [];
    private readonly List<(Transform Shot, Vector3 From)> _shots = [];
    private readonly int _ground = Layers.Mask("Block");

    private sealed class Hero : VarnoCharacter;

    public override void Run()
    {
        System.Reflection.Assembly.Load("Varno.Content.Mobs");             // templates name its classes
        TextAssets.ReadFolder("assets");
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(".build/assets/content/Designs/VarnoData.bin"));
        VarnoDataManager.Reader = VarnoConst.Reader = reader;
        VarnoConst.ConstInit();
        Data.SKILL_TABLE_DICT[Shot] = new() { n_ID = Shot, s_MODEL = "shot", n_EFFECT = 1, n_SPEED = 1, f_DISTANCE = 9999, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
        StageHelper.Instance.bEnemyActive = true;
        StageUpdate.bIsHost = true;
        GameLogicUpdateManager.Instance.Init();
        var floor = new SceneObject("floor") { Layer = Layers.Number("Block") };
        (floor.Transform.Position, floor.Add<BoxCollider2D>().Size) = (new(0, -1, 0), new(400, 2));
        for (int i = 0; i < Heroes; i++) AddHero(i);
        for (int i = 0; i < Foes; i++) AddFoe(i);
        var pattern = new SceneObject("shot") { Layer = Layers.Number("Bullet"), IsOn = false };
        pattern.Add<BoxCollider2D>().Size = new(0.3f, 0.3f);
        PoolManager.Instance.CreatePoolBaseLocal(pattern.Add<BasicBullet>(), "shot", Shots);
        for (int i = 0; i < Shots; i++) Shoot(i);
        for (int i = 0; i < 1200; i++) Step();
        string what = $"a tick of {Fight.Now.Players.Count} heroes, {Fight.Now.Foes.Count(f => f.mEnemy!.InGame)} foes, {Scenes.FindAll<BasicBullet>().Count(b => b.SceneObject.IsOn && b.Transform.Position.X < 5000)} shots";
        Compare(what, Step, Look, 1);
        GoBack();
        Allocates("  allocated, with the decisions that foes tell", Step);
        GoBack();
        long[] bytes = new long[300];
        for (int i = 0; i < bytes.Length; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Step();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Console.WriteLine($"  ticks of 300 that allocate nothing{"",-21}{bytes.Count(b => b == 0),12}");
    }

    /// <summary>No shot flies further than it has been: new ground costs memory once.</summary>
    private void GoBack()
    {
        foreach ((Transform shot, Vector3 from) in _shots) shot.Position = from;
    }

    private static void Step() => EngineHost.RunFrame(Tick);

    /// <summary>The least that a fight asks: where each body's floor is.</summary>
    private void Look()
    {
        foreach (Transform body in _bodies)
            for (int i = 0; i < 3; i++) Physics2D.Ray(new(body.Position.X, body.Position.Y + 0.1f), -Vector2.UnitY, 1, _ground);
    }

    private void AddHero(int i)
    {
        SceneObject body = Templates.Find("player")!.Copy();
        body.IsOn = false;
        body.Transform.Position = new(i * 6 - 9, 0, 0);
        SceneObject model = ModelLibrary.Build("ch001_000")!.Copy(body.Transform);
        model.Name = "model";
        model.GetOrAdd<Animator>().Controller = ModelLibrary.Controller("NewEmptyController");
        Hero hero = body.Add<Hero>();
        (hero.CharacterID, hero.UserID, hero.sPlayerID, hero.sNetSerialID, hero.Hp, hero.MaxHp) = (1, $"p{i}", $"p{i}", $"p{i}", 100_000_000, 100_000_000);
        InputStorage.Instance.AddInputData(hero.UserID);
        body.IsOn = true;
        Fight.Now.Players.Add(hero);
        _bodies.Add(body.Transform);
    }

    private void AddFoe(int i)
    {
        (string template, int row) = Kinds[i % Kinds.Length];
        EnemyControllerBase foe = Templates.Find(template)!.Copy().Get<EnemyControllerBase>()!;
        foe.sNetSerialID = $"foe{i}";
        foe.UpdateEnemyID(row);
        foe.SetPositionAndRotation(new(i * 0.7f - 21, 0, 0), i % 2 == 0);
        foe.SetActive(true);
        Fight.Now.Foes.Add(new() { mEnemy = foe });
        _bodies.Add(foe.Transform);
    }

    private void Shoot(int i)
    {
        SKILL_TABLE row = Data.SKILL_TABLE_DICT[Shot];
        BulletBase shot = BulletBase.Take(row)!;
        shot.UpdateBulletData(row, "p0");
        shot.SetBulletAtk(new WeaponStatus { nATK = 1 }, Fight.Now.Players[0].selfBuffManager.sBuffStatus);
        var from = new Vector3(i % 50 - 25, 4 + i / 50, 0);
        _shots.Add((shot.Transform, from));
        shot.Active(from, i % 2 == 0 ? Vector3.UnitX : -Vector3.UnitX, Layers.Mask("Enemy"));
    }
}
