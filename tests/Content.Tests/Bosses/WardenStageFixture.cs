using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>A hero before a Warden, in the stage where players meet him.</summary>
public abstract class WardenStageFixture : ServedGame
{
    /// <summary>Health that no fight takes.</summary>
    protected const int Strong = 100_000_000;
    /// <summary>Seconds of a tick.</summary>
    protected const float Tick = 200 / 4096f;
    /// <summary>Between two places that are looked at, and from the ends of a room.</summary>
    protected const float Step = 0.5f, Margin = 1.2f;
    private const float Head = 1.8f, Highest = 8;
    private const int LongestWay = 400, LongestRest = 900, Quiet = 20, LongestMove = 300, Lasting = 20, Lessons = 30;

    protected static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

    protected VarnoCharacter Hero { get; private set; } = null!;
    protected EnemyControllerBase Warden { get; private set; } = null!;

    private readonly HashSet<EnemyControllerBase> _company = [];

    private sealed class Reader : WardenStageFixture;

    /// <summary>Each way to fight, in the first stage that has it, or the first Warden of each stage.</summary>
    public static (MOB_TABLE Warden, STAGE_TABLE Stage)[] All(bool everywhere = false)
    {
        // Nothing hurts him: one runs away from him, to the end of the road.
        const string Unfought = "enemy_mott_on_duty";
        using var game = new Reader();
        game.Start();
        return [.. from stage in Data.STAGE_TABLE_DICT.Values
                   orderby stage.n_ID
                   from id in stage.w_BOSS_INTRO.Split(',')
                   let first = int.TryParse(id, out int boss) ? Data.MOB_TABLE_DICT.GetValueOrDefault(boss) : null
                   where first is not null && first.s_MODEL != Unfought
                   let warden = Array.Find(Tables.GetMobArrayFromGroup(first.n_GROUP), row => row.n_DIFFICULTY == stage.n_DIFFICULTY) ?? first
                   group (warden, stage) by everywhere ? $"{stage.n_ID}" : $"{warden.s_MODEL} {warden.s_AI}" into same
                   select same.First()];
    }

    /// <summary>A player of that level logs in.</summary>
    protected void Begin(int level)
    {
        Start();
        Login();
        if (level > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
    }

    /// <summary>He goes all the way to the Warden and stands there unhurt, when the fight begins.</summary>
    /// <param name="who">One of several; none is the first. Whoever comes before him falls at once.</param>
    /// <param name="alone">So does whoever comes with him.</param>
    protected void Meet(STAGE_TABLE stage, MOB_TABLE? who = null, bool alone = true)
    {
        if ((StageType)stage.n_TYPE is StageType.BossRush or StageType.Event) WallClock.Set(OpenDay(stage));
        Until(() => Travel.To(stage, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Hero = StageUpdate.GetMainPlayerVC()!;
        var guide = new Tourist(Assets);
        double begins = GameTime.Now;
        EnemyControllerBase? warden;
        while ((warden = Find()) is null)
        {
            if (guide.Go(float.MaxValue) || GameTime.Now - begins > LongestWay) throw new TimeoutException($"he never meets the Warden of {stage.n_ID}: {guide.Whereabouts}");
            Frames();
        }
        Warden = warden;
        LetGo();
        Hero.Hp = Hero.MaxHp;
        // On another day all tables are read anew: he still has as long as whoever sent him has said.
        BattleInfoUI.Instance!.AddStageTimerTime(stage.n_TIME - Data.STAGE_TABLE_DICT[stage.n_ID].n_TIME);

        EnemyControllerBase? Find()
        {
            EnemyControllerBase[] all = [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(static foe => foe is { IsBoss: true, AllowAutoAim: true, Activate: true, Hp: > 0 })];
            // In the Waiting Room they have groups of their own, and fight as elsewhere.
            EnemyControllerBase? found = Array.Find(all, one => who is null || one.EnemyData!.n_GROUP == who.n_GROUP || (one.EnemyData.s_MODEL, one.EnemyData.s_AI) == (who.s_MODEL, who.s_AI));
            foreach (EnemyControllerBase other in all)
                if (other != found && (alone || found is null)) other.Kill();
            return found;
        }
    }

    protected static void LetGo()
    {
        foreach (string key in new[] { "Right", "Left", "Up", "Down", "A", "S", "D" }) Keyboard.Feed(key, false);
    }

    /// <summary>They fight until he or all Wardens have fallen, or for so many seconds. Somebody who doesn't fight stands still.</summary>
    protected double Battle(bool fights, float longest)
    {
        double begins = GameTime.Now;
        var tourist = new Tourist(Assets) { IsMortal = true };
        while (Hero.Hp > 0 && Fight.Now.Foes.Exists(static foe => foe.mEnemy is { IsBoss: true, Hp: > 0, InGame: true }) && GameTime.Now - begins < longest)
        {
            if (fights) tourist.Go(float.MaxValue);
            Frames();
        }
        return GameTime.Now - begins;
    }

    /// <summary>The ends of what the picture shows of his room.</summary>
    protected (float Left, float Right) Ends()
    {
        Arena room = BossController.RoomAround(Warden);
        return Hero.SceneObject.Get<LockRangeObj>() is { } range ? (Math.Max(room.Min.X, range.vLockLR.X), Math.Min(room.Max.X, range.vLockLR.Y)) : (room.Min.X, room.Max.X);
    }

    /// <summary>The floor at both ends and in the middle of what the picture shows of his room, and all ledges.</summary>
    protected List<(string Name, Vector3 Place)> Places()
    {
        Arena room = BossController.RoomAround(Warden);
        (float left, float right) = Ends();
        // Nobody gets behind a door that stands there.
        Vector2 middle = new((left + right) / 2, room.Min.Y + 1);
        if (Physics2D.Ray(middle, -Vector2.UnitX, middle.X - left, Layers.Mask("Block", "BlockPlayer")) is { Found: true } near) left = near.Point.X;
        if (Physics2D.Ray(middle, Vector2.UnitX, right - middle.X, Layers.Mask("Block", "BlockPlayer")) is { Found: true } far) right = far.Point.X;
        List<(string, Vector3)> places = [("left", Floor(left + Margin)), ("middle", Floor((left + right) / 2)), ("right", Floor(right - Margin))];
        List<Vector2> tops = [];
        for (float x = left + Step; x < right; x += Step)
            for (float y = room.Min.Y + Highest; Physics2D.Ray(new(x, y), -Vector2.UnitY, y - room.Min.Y, Layers.Mask("Block", "SemiBlock")) is { Found: true } top && top.Point.Y > room.Min.Y + Step; y = top.Point.Y - Step)
                if (!Physics2D.Ray(new(x, top.Point.Y + 0.1f), Vector2.UnitY, Head, Layers.Mask("Block")).Found) tops.Add(top.Point);
        foreach (IGrouping<int, Vector2> height in tops.GroupBy(top => (int)MathF.Round(top.Y * 4)))
        {
            List<Vector2> ledge = [];
            foreach (Vector2 top in height.Append(new(float.MaxValue, 0)))
            {
                if (ledge.Count > 0 && top.X - ledge[^1].X > 1.5f * Step)
                {
                    if (ledge.Count > 1) places.Add((FormattableString.Invariant($"ledge at {ledge[ledge.Count / 2].X - left:0},{ledge[0].Y - room.Min.Y:0}"), new(ledge[ledge.Count / 2], 0)));
                    ledge.Clear();
                }
                ledge.Add(top);
            }
        }
        return places;
    }

    protected Vector3 Floor(float x)
    {
        float low = BossController.RoomAround(Warden).Min.Y;
        return new(x, Physics2D.Ray(new(x, low + 1.5f), -Vector2.UnitY, 6, Layers.Mask("Block")) is { Found: true } floor ? floor.Point.Y : low, 0);
    }

    /// <summary>He rests and decides nothing, and whatever he has thrown or called is gone, also what still came down.</summary>
    protected void Settle()
    {
        for (int tick = 0, quiet = 0; tick < LongestRest && quiet < Quiet; tick++)
        {
            Hero.Hp = Strong;
            bool rests = Moves.Now(Warden) == 0;
            if (rests) StageUpdate.bIsHost = false;
            quiet = Clears() || !rests ? 0 : quiet + 1;
            Frames(1, Tick);
        }
    }

    /// <summary>Whoever has come with him, such as gloves and pans, is there in all of his moves.</summary>
    protected void KeepCompany()
    {
        Until(() => Moves.Now(Warden) == 0, 30);
        StageUpdate.bIsHost = false;
        Frames(Quiet, Tick);
        _company.UnionWith(Called());
    }

    /// <summary>Those whom he has called, and whom they have called, as long as they live.</summary>
    protected IEnumerable<EnemyControllerBase> Called() =>
        Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(foe => foe != Warden && foe.IsAlive() && foe.sNetSerialID.StartsWith(Warden.sNetSerialID + ".", StringComparison.Ordinal));

    /// <summary>True when there was something. A cutlery box fights only through those whom it has let out.</summary>
    private bool Clears()
    {
        EnemyControllerBase[] helpers = Warden is Besk ? [] : [.. Fight.Now.Foes.Select(foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(foe => foe != Warden && foe.InGame && !_company.Contains(foe))];
        BasicBullet[] shots = [.. Fight.Now.Bullets.OfType<BasicBullet>().Where(static shot => !shot.bIsEnd)];
        foreach (EnemyControllerBase helper in helpers) helper.BackToPool();
        foreach (BasicBullet shot in shots) shot.BackToPool();
        return helpers.Length + shots.Length > 0;
    }

    /// <summary>From one place he makes a move alone for somebody at another, who learns from each hit, until that one gets away. How often he was hit; none when he never learns it.</summary>
    protected int? Learn(int move, float at, float x, out string hits)
    {
        hits = "";
        (float left, float right) = Ends();
        var learner = new Learner(Hero, Warden, left, right);
        for (int lesson = 0; lesson < Lessons; lesson++)
        {
            LetGo();
            Settle();
            Warden.Controller.SetLogicPosition(Warden.Controller.LogicPosition with { x = (int)(at * 1000) });
            Hero.Controller.SetLogicPosition(new(new Vector3(Math.Clamp(x, left + 1, right - 1), BossController.RoomAround(Warden).Min.Y, 0)));
            Hero.Velocity = VInt3.zero;
            Frames(2, Tick);
            (Warden.Target, Warden.TargetPos, Hero.Hp) = (Hero, Hero.Controller.LogicPosition, Strong);
            Warden.UpdateStatus(move, "", null);
            learner.Begin();
            for (int tick = 0, rests = 0; tick < LongestMove && rests < Lasting && Hero.Hp >= Strong; tick++)
            {
                if (Moves.Now(Warden) == 0) rests++;
                StageUpdate.bIsHost = rests == 0;
                learner.Go();
                Frames(1, Tick);
                if (Hero.Hp < Strong) hits += FormattableString.Invariant($"\n{tick * Tick:0.0} s at {Hero.Transform.Position.X - left:0.0}:{learner.Near}");
            }
            if (Hero.Hp >= Strong) return lesson;
        }
        return null;
    }
}
