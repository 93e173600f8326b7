using static Varno.Content.Bosses.Mott.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Mott at the road works: first he pounds the whole road and minds nobody. At its end he remembers that there was to be a fight, and hits harder.</summary>
public sealed class MottAtTheRoadWorks : Mott
{
    private const int Walls = 2, Harder = 2;

    private int _road;

    private bool IsAtWork => _road < Walls;

    protected override void OnSpawned()
    {
        _road = 0;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Rests(Idle).Enter(() => AllowAutoAim = !IsAtWork);
    }

    protected override Enum NextMove() => IsAtWork ? SwingAttack : base.NextMove();

    /// <summary>The street is softer than he is.</summary>
    protected override int Blow(int move) => IsAtWork ? move : move + Harder;

    protected override void PassStance(StateText state) => _road = state.Pass(_road);

    protected override void Bump()
    {
        _road++;
        base.Bump();
    }

    /// <summary>Nobody can stop road works.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 && IsAtWork ? Hp : base.Hurt(hit);
}
