namespace Varno.Battle;

// Whole magazines, one shot after the other, and turning round slowly.
public abstract partial class PhasedEnemy
{
    protected internal void FillMagazine(int slot) => EnemyWeapons[slot].MagazineRemain = EnemyWeapons[slot].BulletData!.n_MAGAZINE;
    protected internal bool IsEmpty(int slot) => EnemyWeapons[slot].MagazineRemain <= 0;

    /// <summary>The next shot, once its row's pause since the last one is over.</summary>
    protected internal void PassMagazine(int slot, Action shot)
    {
        WeaponStruct weapon = EnemyWeapons[slot];
        if (IsEmpty(slot) || weapon.LastUseTimer.IsStarted() && weapon.LastUseTimer.GetMillisecond() <= weapon.BulletData!.n_FIRE_SPEED) return;
        shot();
        weapon.LastUseTimer.TimerStart();
        weapon.MagazineRemain -= Math.Max(1, weapon.BulletData!.n_USE_COST);
    }

    /// <summary>Shows it on its way round to the other side, from 0 to 1, by the side of the viewer. It faces the old one until <see cref="EnemyControllerBase.Face"/>.</summary>
    protected void ShowTurn(float share)
    {
        if (ModelTransform is { } model) model.LocalEuler = new(0, Side * (SideView + 2 * (180 - SideView) * Math.Clamp(share, 0, 1)), 0);
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && _now is { Turning: > 0 and var seconds }) ShowTurn(AiTimer.GetMillisecond() * 0.001f / seconds);
    }
}

public sealed partial class Phase
{
    internal float Turning { get; private set; }

    /// <summary>Lasts so long, and by then it has turned round to the other side.</summary>
    public Phase TurnsRound(float seconds)
    {
        Turning = seconds;
        return For(seconds);
    }

    /// <summary>Fills that slot's magazine, and lasts until it is empty.</summary>
    public Phase Empties(int slot, Action shot) => Enter(() => Owner.FillMagazine(slot)).Each(() => Owner.PassMagazine(slot, shot)).Until(() => Owner.IsEmpty(slot));
}
