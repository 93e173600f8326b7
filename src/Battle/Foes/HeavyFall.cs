namespace Varno.Battle;

/// <summary>Something heavy that comes down and stays. Heroes get out of its way, other foes don't, and floors that can fall do so below it.</summary>
public sealed class HeavyFall
{
    private const int MostFloors = 10;
    private const float Crash = 5;

    private int _floors;
    private FallingFloor? _floor;

    public void Begin() => (_floors, _floor) = (MostFloors, null);

    /// <summary>In each tick of the fall.</summary>
    public static void Crush(EnemyControllerBase heavy)
    {
        Bounds box = heavy.Controller.GetNewNowBounds();
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (StageResManager.CheckBoundsIntersectNoZEffect(hero.Legs.GetNewNowBounds(), box)) hero.Legs.CheckCanMovePositionX(heavy.Controller.Collider2D);
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
            if (foes[i].mEnemy is { InGame: true, Hp: > 0 } foe && StageResManager.CheckBoundsIntersectNoZEffect(foe.Controller.GetNewNowBounds(), box)) foe.Kill();
    }

    /// <summary>Asked when it has met ground. Most floors hold; one that can fall does so, and it falls on.</summary>
    public bool IsOver(EnemyControllerBase heavy)
    {
        if (heavy.Controller.BelowInBypassRange.Collider?.SceneObject.GetAbove<FallingFloor>() is { } floor && (floor == _floor || _floors-- > 0))
        {
            if (floor == _floor) return false;
            (_floor = floor).TriggerFall();
            heavy.PlaySE("BattleSE", "bt_floor_falls");
            return false;
        }
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, Crash);
        return true;
    }
}
