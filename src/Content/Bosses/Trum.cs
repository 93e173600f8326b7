using static Varno.Content.Bosses.Trum.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Never turns round: drives back and forth along the way she looks, throws cups over her back, and stops before each wall to pour tea ahead.</summary>
public class Trum : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Dead = 3, Run, RunBack, Skill0, Skill2 = 8, Skill3 }

    protected const int Touch = 0, Tea = 1, Cup = 2;
    private const float StopsAhead = 6, StopsBehind = 5;
    /// <summary>Thousandths of a unit a second.</summary>
    protected const int RunSpeed = 1700;
    private static readonly Vector3 Spout = new(1.7f, 1.5f, 0), Shelf = new(0.8f, 1.6f, 0), Side2 = new(0.4f, 0, 0);

    private bool _other;

    public Trum() => BodySlot = Touch;

    protected override int Pause => EnemyData!.n_AI_TIMER;

    protected override void OnSpawned()
    {
        _other = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("trum_ready");
        Rests(Idle);
        Drives(Run, "run_loop", 1, StopsAhead);
        Drives(RunBack, "run_back_loop", -1, StopsBehind);
        Move(Skill0, "skill_03", warns: StopX).Empties(Tea, () => Pour(Tea));
        Dies(Dead).At(0.4f, Explode);
    }

    private void Drives(MainStatus status, string clip, int way, float room) =>
        On(status, clip).Enter(() => Advance(way * RunSpeed)).Each(ThrowCup).Until(() => WallWithin(room, way * Side)).Then(Skill0);

    protected override Enum NextMove() => Decisions % 2 == 0 ? RunBack : Run;

    /// <summary>She turned round once.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        if (force != 0) base.UpdateDirection(force);
    }

    protected void Pour(int slot)
    {
        Sound("trum_pour");
        Vector3 from = NowPos + Spout with { X = Side * Spout.X };
        if (Target is { } prey && Exists(prey) && prey.Transform.Position.Y > from.Y && !IsBehind(prey)) FireAt(slot, from);
        else FireAhead(slot, from);
    }

    /// <summary>From one shelf, then from the other, as soon as the next cup is washed.</summary>
    protected void ThrowCup()
    {
        if (!IsReady(Cup)) return;
        _other = !_other;
        Sound("trum_cup");
        Fire(Cup, NowPos + Shelf with { X = -Side * Shelf.X } + (_other ? Side2 : -Side2), new(-Side, 1, 0));
    }
}
