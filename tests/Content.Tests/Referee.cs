using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

/// <summary>Looks at the hero and all foes of a stage while it is played.</summary>
internal sealed partial class Referee(VarnoCharacter? hero = null)
{
    private VarnoCharacter? Hero => hero ?? StageUpdate.GetMainPlayerVC();

    private const int Often = 20;
    private const float Longest = 30, Everywhere = 9000, Near = 15;
    /// <summary>From so far beside her target Huff comes by, wherever he stands.</summary>
    private const float Outside = 15;

    private readonly Dictionary<EnemyControllerBase, (string Id, int Status, double Since)> _statuses = [];
    private readonly Dictionary<EnemyControllerBase, Vector3> _stood = [];
    private List<Bounds> _pits = [];
    private int _seen;

    /// <summary>One of each kind for each foe.</summary>
    public Dictionary<string, string> Faults { get; } = [];

    public void Look()
    {
        LookForPits();
        LookForTremblers();
        if (GameLogicUpdateManager.GameFrame == _seen) return;
        _seen = GameLogicUpdateManager.GameFrame;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { InGame: true, Activate: true, Hp: > 0 } foe)
            {
                Check(foe);
                CheckGait(foe, ((StageUpdate.EnemyCtrlID.Marks)entry.nEnemyBitParam & (StageUpdate.EnemyCtrlID.Marks.ShowHint | StageUpdate.EnemyCtrlID.Marks.Joined)) == StageUpdate.EnemyCtrlID.Marks.ShowHint);
            }
        if (Hero is { } hero) CheckHero(hero);
    }

    /// <summary>Jar Hoppers may fall where the stage says so, whoever is pushed in has been hit before, and whose floor falls or moves on does nothing wrong. What rolls away is out of sight, and what Wardens throw may end anywhere.</summary>
    private void LookForPits()
    {
        if (GameLogicUpdateManager.GameFrame / Often != _seen / Often) _pits = [.. Scenes.FindAll<DeadAreaEvent>().Where(pit => pit.Data.bCheckEnemy).Select(pit => pit.SceneObject.Get<BoxCollider2D>()!.Bounds)];
        if (Hero is not { } hero) return;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
        {
            if (entry.mEnemy is not { InGame: true, Activate: true, Hp: > 0, DmgHp: 0, EnemyData.n_TYPE: 0 } foe || foe.IsImmunityDeadArea() || foe is JarHopper { Motion.AvoidsPits: false }) continue;
            Vector3 at = foe.Transform.Position;
            if (foe.Controller.Collisions.below) _stood[foe] = at;
            if (MathF.Abs(at.X - hero.Transform.Position.X) < Near && _pits.Exists(pit => at.X >= pit.Min.X && at.X <= pit.Max.X && at.Y >= pit.Min.Y && at.Y <= pit.Max.Y)
                && (!_stood.TryGetValue(foe, out Vector3 floor) || HasFloor(floor))) Tell(foe, $"falls into the pit at {at.X:0},{at.Y:0}", "pit");
        }

        static bool HasFloor(Vector3 at) => Physics2D.Ray(new(at.X, at.Y + 0.5f), -Vector2.UnitY, 1, Layers.Mask("Block", "SemiBlock")).Found;
    }

    private void Check(EnemyControllerBase foe)
    {
        if (foe.Hp > foe.MaxHp) Tell(foe, $"has {foe.Hp} health, and {foe.MaxHp} at most", "health");
        // Guests of a festival have no room of their own.
        if (foe is not BossController warden || foe is HarlAtTheFeast or KlukOverTheHotbed) return;

        int status = Moves.Now(warden);
        if (!_statuses.TryGetValue(foe, out var last) || (last.Id, last.Status) != (foe.sNetSerialID, status)) _statuses[foe] = (foe.sNetSerialID, status, GameTime.Now);
        // Dozz has nothing to do while her cups are out.
        else if (GameTime.Now - last.Since > Longest && foe is not Dozz) Tell(foe, $"has been in status {status} for {Longest} s", "status");

        if (Hero?.SceneObject.Get<LockRangeObj>() is not { vLockLR: var width, vLockTB: var height } || width.X < -Everywhere) return;
        Vector3 at = foe.Controller.LogicPosition.vec3;
        if (at.X < width.X - Outside || at.X > width.Y + Outside || at.Y < height.X - Outside || at.Y > height.Y + Outside) Tell(foe, $"is at {at.X:0},{at.Y:0}, and the room reaches from {width.X:0},{height.X:0} to {width.Y:0},{height.Y:0}", "place");
    }

    private void Tell(EnemyControllerBase foe, string what, string kind) => Faults.TryAdd($"{foe.EnemyID} {kind}", $"{foe.EnemyID} {foe.EnemyData!.s_NAME} {what}");
}
