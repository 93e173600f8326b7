using static Varno.Content.Bosses.SnidInTheLight.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Snid when Besk sends it: does what it is told, and waits in between.</summary>
public sealed class Snid : SnidInTheLight, ICutlery
{
    /// <summary>Three times to somebody, or a cut if he is near already; a thrust, and then from three corners; turning.</summary>
    private static readonly MainStatus[][] Missions = [[Skill0, Skill0, Skill0], [Skill4, Skill5], [Skill2]];

    private readonly Queue<MainStatus> _orders = new();
    private Besk? _box;
    private bool _obeys;

    public bool IsHere => InGame;
    public bool Rests => Is(Idle) && _orders.Count == 0;
    public int Health => Hp;
    public int MostHealth => MaxHp;
    /// <summary>It goes on from its thrust to the corners without a rest.</summary>
    protected override int Pause => _obeys && _orders.Count == 0 ? int.MaxValue : _orders.TryPeek(out MainStatus next) && next == Skill5 || !_obeys && HasThrust ? 0 : base.Pause;

    protected override void OnSpawned()
    {
        (_box, _obeys) = (null, false);
        _orders.Clear();
        base.OnSpawned();
    }

    /// <summary>No lamp is lit for whoever comes out of a box.</summary>
    protected override void Arrives() => Floats(MainStatus.Debut, Height);

    public void Serve(Besk box)
    {
        (_box, _obeys) = (box, true);
        Unlock();
    }

    /// <summary>It begins as soon as it can.</summary>
    public void Do(int mission)
    {
        if (Hp < 1 || !_obeys) return;
        _orders.Clear();
        foreach (MainStatus order in Missions[mission]) _orders.Enqueue(order);
    }

    public void GoOnAlone()
    {
        _obeys = false;
        _orders.Clear();
    }

    protected override Enum NextMove() => !_orders.TryPeek(out MainStatus order) ? base.NextMove() : order == Skill0 && IsNear ? Skill1 : order;

    protected override void Begin(int status)
    {
        // Whoever goes on with a move for somebody else has no new order.
        if (!Is((MainStatus)status)) _orders.TryDequeue(out _);
        base.Begin(status);
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        _box?.Count();
        return left;
    }
}
