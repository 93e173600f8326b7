namespace Varno.Battle;

/// <summary>Writes down who has done what in a battle.</summary>
public static class Merits
{
    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;

    /// <summary>Where everybody fights one great foe, only what he loses counts.</summary>
    public static void Damage(StageObjBase target, BulletBase.DmgStack hit)
    {
        bool oneFoe = BattleInfoUI.Instance?.NowStageTable is { n_TYPE: (int)StageType.RaidBoss or (int)StageType.Crusade };
        if (oneFoe && !(target is EnemyControllerBase { EnemyData: { } foe } && Tables.IsBoss(foe))) return;
        // The server has been told: what still lands would only be seen here.
        if (oneFoe && StageUpdate.Running is { IsEnd: true }) return;
        // Foes' conditions hurt, too, and aren't members of the room.
        if (StageUpdate.GetSOBByNetSerialID(hit.sShotPlayerID) is not EnemyControllerBase) Count(target, hit);
    }

    /// <summary>Once all know how everybody has fought, shots that still land change nothing.</summary>
    internal static void Count(StageObjBase? target, BulletBase.DmgStack hit)
    {
        if (StageUpdate.Running is not { Outcome.IsKnown: true }) Room.AddPlayerDMG(hit.sShotPlayerID, hit.nDmg, hit.Lost, target is VarnoCharacter);
    }

    public static void Kill(StageObjBase target, string killer)
    {
        if (target is EnemyControllerBase foe)
        {
            Room.AddPlayerKillEnemyNum(killer);
            if (foe.EnemyData is { } row) BattleInfoUI.Instance?.UpdateKillScoreUI(row.n_SCORE);
        }
        else if (target is VarnoCharacter) Room.AddPlayerKillNum(killer);
    }
}
