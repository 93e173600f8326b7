/*
 * Sets up a small battle for shots: a shooter, targets that note what they lose, walls, and rows
 * that describe a shot. The constructor makes the shooter and the pools "shot" and "area". A test
 * then builds a row with Row, places things with Put and Wall, and fires with Shoot or ShootAt,
 * which take a shot from the pool the row names, load data and attack, and activate it last.
 * Results are read from Lost, Pushes and Shown, or through Hits and Out.
 */
namespace Varno.Battle.Tests;

/// <summary>A hero who shoots, targets that count what they lose, and chance without luck: nothing misses, nothing is critical.</summary>
public abstract class BulletFixture : EngineFixture
{
    /// <summary>Stands there and is hit.</summary>
    protected sealed class Target : StageObjBase
    {
        public readonly List<int> Lost = [];
        /// <summary>The ways in which hits push him.</summary>
        public readonly List<float> Pushes = [];
        public int Dodge, Armour, Block;

        /// <summary>
        /// Notes the push with its sign along x: a push of 3 towards -X is kept as -3. Nothing
        /// moves him here.
        /// </summary>
        public override Vector3 HitBack(int BackPos, Vector3 dir)
        {
            Pushes.Add(BackPos * dir.X);
            return default;
        }

        /// <summary>
        /// Hp is not held at zero, so it may become negative.
        /// </summary>
        public override int Hurt(HurtPassParam hit)
        {
            Lost.Add(hit.dmg);
            return Hp -= hit.dmg;
        }

        public override int GetDOD(int nWeaponType) => Dodge;
        public override int GetDEF(int nWeaponType) => Armour;
        public override int GetBlock() => Block;
        /// <summary>
        /// With Block at 10000 a hit of 100 shows as 60: 4000 takes 40 of the 100 away.
        /// </summary>
        public override int GetBlockDmgPercent() => 4000;
    }

    protected sealed class Hero : VarnoCharacter;

    protected readonly List<string> Shown = [];
    protected readonly Hero Shooter;

    protected BulletFixture()
    {
        VarnoDataManager.Reader = new();
        // Other tests may have read the game's constants.
        VarnoConst.PLAYER_ZOR_BASE = 0;
        // The name "me" must be the same here, in the shooter's ids and in what Shoot and ShootAt
        // pass on.
        GameServerService.Instance.PlayerIdentify = "me";
        var body = new SceneObject("hero") { IsOn = false };
        Shooter = body.Add<Hero>();
        (Shooter.sNetSerialID, Shooter.sPlayerID, Shooter.Hp, Shooter.MaxHp) = ("me", "me", 1000, 1000);
        Shooter.selfBuffManager.Init(Shooter);
        Varno.Game.Stages.StageHelper.Instance.bEnemyActive = true;
        GenericEventManager.Instance.AttachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, (_, value, _, kind) => Shown.Add($"{value} {kind}"));
        Pattern<BasicBullet>("shot");
        Pattern<CollideBullet>("area");
        GameLogicUpdateManager.Instance.Init();
    }

    /// <summary>
    /// The name must equal the s_MODEL of the rows that use it. The pattern itself is switched off,
    /// so it takes no part in the fight.
    /// </summary>
    protected static void Pattern<T>(string name) where T : BulletBase, new()
    {
        var pattern = new SceneObject(name) { Layer = Layers.Number("Bullet"), IsOn = false };
        PoolManager.Instance.CreatePoolBaseLocal(pattern.Add<T>(), name, 4);
    }

    /// <summary>Deals its shooter's attack, flies 10 a second and 8 far, and looks like nothing.</summary>
    protected static SKILL_TABLE Row(Action<SKILL_TABLE>? change = null)
    {
        // A new row for each call, and the change comes last, so it may replace any of these
        // values.
        var row = new SKILL_TABLE { n_ID = 1, s_MODEL = "shot", n_EFFECT = 1, f_EFFECT_X = 100, n_SPEED = 10, f_DISTANCE = 8, s_FIELD = "null", s_USE_FX = "null", s_HIT_FX = "null", s_VANISH_FX = "null" };
        change?.Invoke(row);
        return row;
    }

    protected static Target Put(float x, float y = 0, string layer = "Enemy", int hp = 1000)
    {
        var body = new SceneObject("target") { Layer = Layers.Number(layer) };
        body.Transform.Position = new(x, y, 0);
        // It reaches 0.25 to each side and 1 up and down, so Put(3, 1.6f) begins at a height of
        // 0.6.
        body.Add<BoxCollider2D>().Size = new(0.5f, 2);
        Target target = body.Add<Target>();
        body.Add<StageObjParam>().tLinkSOB = target;
        (target.sNetSerialID, target.Hp, target.MaxHp) = ($"t{x}", hp, hp);
        target.selfBuffManager.Init(target);
        return target;
    }

    protected static void Wall(float x, float y, float width, float height, float turn = 0)
    {
        var wall = new SceneObject("wall") { Layer = Layers.Number("Block") };
        (wall.Transform.Position, wall.Transform.Euler) = (new(x, y, 0), new(0, 0, turn));
        wall.Add<BoxCollider2D>().Size = new(width, height);
    }

    protected BulletBase Shoot(SKILL_TABLE row, Vector3 way, int attack = 100, Vector3 from = default, Action<BulletBase>? before = null)
    {
        BulletBase shot = BulletBase.Take(row)!;
        shot.UpdateBulletData(row, "me");
        shot.SetBulletAtk(new WeaponStatus { nATK = attack }, Shooter.selfBuffManager.sBuffStatus);
        // Runs once data and attack are set but before the shot starts, so a test can still
        // replace either.
        before?.Invoke(shot);
        shot.Active(from, way, Layers.Mask("Enemy"));
        return shot;
    }

    protected static readonly Vector3 Right = Vector3.UnitX;

    /// <summary>The same for a shot of that class, with its own settings.</summary>
    protected static SKILL_TABLE Row<T>(Action<SKILL_TABLE>? change = null, Action<T>? setting = null) where T : BulletBase, new()
    {
        string name = typeof(T).Name;
        // The setting reaches the pattern only while its pool is being made. As long as the pool
        // exists, a later call with another setting changes nothing.
        if (!PoolManager.Instance.IsPreload(name))
        {
            T pattern = new SceneObject(name) { Layer = Layers.Number("Bullet"), IsOn = false }.Add<T>();
            setting?.Invoke(pattern);
            PoolManager.Instance.CreatePoolBaseLocal(pattern, name, 6);
        }
        return Row(r =>
        {
            (r.s_MODEL, r.n_TYPE, r.n_THROUGH_DAMAGE) = (name, 1, 100);
            change?.Invoke(r);
        });
    }

    /// <summary>Puts a row into the table, so that others can name it.</summary>
    protected static int Known(int id, SKILL_TABLE row)
    {
        // Returns the id so that it can go straight into another row's n_LINK_SKILL.
        row.n_ID = id;
        Data.SKILL_TABLE_DICT[id] = row;
        return id;
    }

    /// <summary>
    /// Unlike Shoot, it gives the shot its target. AimTransform must be set before that.
    /// </summary>
    protected BulletBase ShootAt(Target target, SKILL_TABLE row)
    {
        target.AimTransform = target.Transform;
        BulletBase shot = BulletBase.Take(row)!;
        shot.SceneObject.IsOn = true;
        shot.UpdateBulletData(row, "me");
        shot.SetBulletAtk(new WeaponStatus { nATK = 100 }, Shooter.selfBuffManager.sBuffStatus);
        shot.Active(default(Vector3), Right, Layers.Mask("Enemy"), target);
        return shot;
    }

    protected static int[] Hits(params Target[] targets) => [.. targets.Select(target => target.Lost.Count)];
    /// <summary>
    /// Searches anew whenever it is enumerated, so a kept result follows the fight.
    /// </summary>
    protected static IEnumerable<T> Out<T>() where T : BulletBase => Scenes.FindAll<T>().Where(shot => !shot.bIsEnd);
}
