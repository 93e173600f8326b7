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
    private const int LongestWay = 400, LongestRest = 900, Quiet = 20, LongestMove = 300, Lasting = 20, Lessons = 12;

    protected static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

    protected VarnoCharacter Hero { get; private set; } = null!;
    protected EnemyControllerBase Warden { get; private set; } = null!;

    private sealed class Reader : WardenStageFixture;

    /// <summary>Each way to fight, in the first stage that has it.</summary>
    public static (MOB_TABLE, STAGE_TABLE)[] All()
    {
        // Nothing hurts him: one runs away from him, to the end of the road.
        const string Unfought = "enemy_mott_on_duty";
        using var game = new Reader();
        game.Start();
        return [.. from stage in Data.STAGE_TABLE_DICT.Values
                   orderby stage.n_ID
                   from id in stage.w_BOSS_INTRO.Split(',')
                   let warden = int.TryParse(id, out int boss) ? Data.MOB_TABLE_DICT.GetValueOrDefault(boss) : null
                   where warden is not null && warden.s_MODEL != Unfought
                   group (warden, stage) by (warden.s_MODEL, warden.s_AI) into same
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
    protected void Meet(STAGE_TABLE stage)
    {
        Until(() => Travel.To(stage, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Hero = StageUpdate.GetMainPlayerVC()!;
        var guide = new Tourist(Assets);
        double begins = GameTime.Now;
        EnemyControllerBase? warden;
        while ((warden = Fight.Now.Foes.Find(e => e.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy) is null)
        {
            if (guide.Go(float.MaxValue) || GameTime.Now - begins > LongestWay) throw new TimeoutException($"he never meets the Warden: {guide.Whereabouts}");
            Frames();
        }
        Warden = warden;
        LetGo();
        Hero.Hp = Hero.MaxHp;
    }

    protected static void LetGo()
    {
        foreach (string key in new[] { "Right", "Left", "Up", "Down", "A", "S", "D" }) Keyboard.Feed(key, false);
    }

    /// <summary>They fight until one of them falls, or for so many seconds. Somebody who doesn't fight stands still.</summary>
    protected double Battle(bool fights, float longest)
    {
        double begins = GameTime.Now;
        var tourist = new Tourist(Assets) { IsMortal = true };
        while (Hero.Hp > 0 && Warden.Hp > 0 && GameTime.Now - begins < longest)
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

    /// <summary>True when there was something. A cutlery box fights only through those whom it has let out.</summary>
    private bool Clears()
    {
        EnemyControllerBase[] helpers = Warden is Besk ? [] : [.. Fight.Now.Foes.Select(foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(foe => foe != Warden && foe.InGame)];
        BasicBullet[] shots = [.. Scenes.FindAll<BasicBullet>().Where(shot => !shot.bIsEnd)];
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
