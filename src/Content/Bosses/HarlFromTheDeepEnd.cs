using static Varno.Content.Bosses.Harl.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Harl from the deep end: just a well until somebody comes near, and between two buckets he only leaps.</summary>
public sealed class HarlFromTheDeepEnd : Harl
{
    /// <summary>In thousandths of a unit.</summary>
    private const long Hears = 4_000;

    private bool _isAwake;

    protected override void OnSpawned()
    {
        _isAwake = false;
        base.OnSpawned();
    }

    /// <summary>It's quiet down there.</summary>
    protected override int Pause => HasHeard() ? base.Pause : int.MaxValue;

    private bool HasHeard()
    {
        if (!_isAwake && (Hp < MaxHp || StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, Hears * Hears) is not null)) Show(_isAwake = true);
        return _isAwake;
    }

    /// <summary>Nobody aims at a well, or asks how strong it is.</summary>
    private void Show(bool isWarden)
    {
        AllowAutoAim = isWarden;
        BattleInfoUI.Instance?.SetHiddenBossBar(!isWarden);
    }

    public override void Unlock()
    {
        base.Unlock();
        Show(_isAwake);
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(PushAttack);
    }

    /// <summary>He also throws from a wall, into the room.</summary>
    protected override bool HasRoom => true;

    protected override Enum NextMove()
    {
        Enum next = base.NextMove();
        return next is not PushAttack ? next : IsStale(Jump) ? ShootClaw : Jump;
    }
}
