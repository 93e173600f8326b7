using System.Numerics;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Stages;

namespace Varno.Desktop;

/// <summary>Plays the running stage to its end with the keys of a player: he goes right, jumps, waits for lifts and shoots. Wounds heal at once.</summary>
internal sealed class Tourist
{
    private const float Ahead = 0.9f, Reach = 4.2f, Near = 4;
    private static readonly int Solids = Layers.Mask("Block", "BlockPlayer", "SemiBlock");

    private readonly double _since = GameTime.RealNow;
    private int _frame, _way = 1;
    private double _jumpUntil, _restUntil, _turnsAt;
    private float _highest;

    /// <summary>Lives for a frame; true once the result is there, or his time is over.</summary>
    public bool Go(float seconds)
    {
        _frame++;
        if (UI.IsOpen(StageScreens.Reward) || GameTime.RealNow - _since >= seconds) return Let();
        if (UI.IsOpen(StoryScreens.Talk) || UI.IsOpen(StageScreens.BossIntro)) Pointers.Feed(0, new(Screen.Width / 2, Screen.Height / 2), _frame % 20 < 3);
        if (StageUpdate.GetMainPlayerVC() is not { } hero) return false;
        hero.Hp = hero.MaxHp;
        Vector2 feet = new(hero.Transform.Position.X, hero.Transform.Position.Y);
        Transform? foe = Nearest(feet);
        // Shots fly straight: he goes to the foe's height and keeps his distance. He stays with a direction for a while, so that he gets off roofs.
        Vector2 to = foe is null ? new(1, 0) : new Vector2(foe.Position.X, foe.Position.Y) - feet;
        if (foe is null || GameTime.Now >= _turnsAt) (_way, _turnsAt) = (to.X > 0 ? 1 : -1, GameTime.Now + 1.5);
        bool stands = foe is not null && Math.Abs(to.X) < Near && Math.Abs(to.Y) < 1.2f && to.X > 0 == hero.direction > 0 || !IsOpen(feet, _way);
        Keyboard.Feed("Right", !stands && _way > 0);
        Keyboard.Feed("Left", !stands && _way < 0);
        Keyboard.Feed("A", (foe is not null || IsWall(feet, _way)) && _frame % 90 < 80);
        Jump(feet, stands ? 0 : _way, foe);
        return false;
    }

    /// <summary>Whether there is ground ahead, or some within a jump.</summary>
    private static bool IsOpen(Vector2 feet, int way)
    {
        if (!Floor(feet, 0.3f)) return true;
        for (float x = Ahead; x <= Reach; x += 0.5f)
            if (Floor(feet + new Vector2(x * way, 2), x == Ahead ? 12 : 5)) return true;
        return false;
    }

    private void Jump(Vector2 feet, int way, Transform? foe)
    {
        double now = GameTime.Now;
        bool stands = Floor(feet, 0.3f), wall = way != 0 && IsWall(feet, way);
        bool gap = way != 0 && !Floor(feet + new Vector2(way * Ahead, 0.5f), 12), above = foe is not null && foe.Position.Y > feet.Y + 1.5f && _frame % 60 == 0;
        _highest = stands ? feet.Y : Math.Max(_highest, feet.Y);
        bool falls = !stands && feet.Y < _highest - 0.05f;
        if (now >= _restUntil && (wall || gap || above) && (stands || falls)) (_jumpUntil, _restUntil) = (now + 0.3f, now + 0.4f);
        Keyboard.Feed("S", now < _jumpUntil);
    }

    private static bool IsWall(Vector2 feet, int way) => Physics2D.Ray(feet + new Vector2(0, 0.3f), new(way, 0), Ahead, Layers.Mask("Block", "BlockPlayer")).Found;
    private static bool Floor(Vector2 from, float depth) => Physics2D.Ray(from + new Vector2(0, 0.1f), new(0, -1), depth, Solids).Found;

    /// <summary>The nearest foe whom a player would see.</summary>
    private static Transform? Nearest(Vector2 from)
    {
        Transform? nearest = null;
        if (VarnoSceneManager.Instance.MainCamera is not { } camera) return null;
        foreach (StageUpdate.EnemyCtrlID foe in StageUpdate.runEnemys)
            if (foe.mEnemy is { Hp: > 0, IsWorking: true } enemy && IsSeen(enemy.Transform.Position - camera.Transform.Position) && (nearest is null || Distance(enemy.Transform) < Distance(nearest))) nearest = enemy.Transform;
        return nearest;

        static bool IsSeen(Vector3 way) => Math.Abs(way.X) < StageHelper.Instance.fCameraWHalf && Math.Abs(way.Y) < StageHelper.Instance.fCameraHHalf;
        float Distance(Transform t) => Vector2.Distance(from, new(t.Position.X, t.Position.Y));
    }

    /// <summary>Lets go of the keys.</summary>
    private static bool Let()
    {
        foreach (string key in new[] { "Right", "Left", "A", "S" }) Keyboard.Feed(key, false);
        return true;
    }
}
