namespace Varno.Battle;

/// <summary>Another player's grab carries a hero along and throws him.</summary>
internal static class KnockOut
{
    /// <summary>Nobody is carried longer, in milliseconds.</summary>
    private const int LongestCarry = 3000;
    private const float Chest = 0.5f, Arm = 0.5f, Headroom = 1.5f, Lies = 0.7f;

    public static IEnumerator<Wait?> Run(VarnoCharacter hero, VarnoCharacter attacker)
    {
        if (hero.Hp < 1) yield break;
        hero.LockControl();
        VarnoTimer carried = VarnoTimerManager.GetTimer(TimerMode.MILLISECOND);
        carried.TimerStart();
        int way = attacker.direction == CharacterDirection.LEFT ? -1 : 1;
        hero.SetStatus(MainStatus.HURT, SubStatus.HURT_BEGIN);
        if (!hero.IsJacking)
        {
            hero.Transform.SetParent(attacker.Transform);
            hero.IsJacking = hero.IgnoreGravity = true;
        }
        while (!attacker.ReleaseJack && attacker.Hp > 0 && hero.IsJacking && hero.Transform.Parent is not null)
        {
            if (carried.GetMillisecond() <= LongestCarry) hero.Transform.Position = Clear(hero, way);
            else attacker.ReleaseJack = true;
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        VarnoTimerManager.ReturnTimer(carried);
        if (hero.Transform.Parent is not null) hero.Transform.SetParent(null);
        if (hero.Hp > 0)
        {
            hero.IgnoreGravity = false;
            hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
            hero.SetHorizontalSpeed((int)attacker.direction * Motion.WalkSpeed);
            if (!hero.IsLocalPlayer)
            {
                hero.SetStatus(MainStatus.HURT, SubStatus.HURT_LOOP);
                yield return Wait.Seconds(Lies);
                if (hero.Hp > 0) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
            }
        }
        (hero.IsJacking, hero.LockInput) = (false, hero.Holds.HaveKeys);
        hero.Controller.SetLogicPosition(new VInt3(Clear(hero, way)));
    }

    /// <summary>Where he is, but not in a wall and not in the ceiling.</summary>
    private static Vector3 Clear(VarnoCharacter hero, int way)
    {
        Vector3 at = hero.Transform.Position;
        var chest = new Vector2(at.X, at.Y + Chest);
        int walls = 1 << VarnoLayerManager.Instance.BlockLayer;
        Hit2D side = VarnoBattleUtility.RaycastIgnoreSelf(chest, new(way, 0), Arm, walls, hero.Transform);
        Hit2D above = VarnoBattleUtility.RaycastIgnoreSelf(chest, Vector2.UnitY, Headroom, walls, hero.Transform);
        return new(side.Found ? side.Point.X - Arm * way : at.X, above.Found ? at.Y - 0.1f : at.Y, 0);
    }
}
