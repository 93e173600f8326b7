using static Varno.Content.Bosses.BS034_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Harl from the deep end: waits until somebody comes near, and between two buckets he only leaps.</summary>
public sealed class BS092_Controller : BS034_Controller
{
    private const float Hears = 11;

    private bool _isAwake;

    protected override void OnSpawned()
    {
        _isAwake = false;
        base.OnSpawned();
    }

    /// <summary>It's quiet down there.</summary>
    protected override Enum NextMove()
    {
        _isAwake |= Hp < MaxHp || DistanceX(Target!) < Hears;
        if (!_isAwake) return Idle;
        Enum next = base.NextMove();
        return next is PushAttack ? Jump : next;
    }
}
