namespace Varno.Battle;

/// <summary>
/// Whoever falls before a Warden may try that fight again, without the way to it: the stage stands as it did when the fight began, and both have all their health.
/// The clock goes on, and so does the count of how often he has come in: no star is won by a fall.
/// </summary>
public sealed class SecondTry(StageUpdate stage)
{
    private string? _begin;
    private bool _comes;

    /// <summary>There is a fight that can begin anew.</summary>
    public bool IsOpen => _begin is not null;

    /// <summary>A Warden shows how strong he is: the fight begins when his scene is over, and he makes his first move.</summary>
    internal void Await() => _comes = !StageUpdate.gbIsNetGame && BattleInfoUI.Instance?.NowStageTable is { n_TYPE: (int)StageType.Scenario or (int)StageType.BossChallenge };

    private static IEnumerable<BossController> Wardens => Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<BossController>().Where(static foe => foe is { IsBoss: true, Hp: > 0 });

    internal void Watch()
    {
        if (!_comes || stage.nRunStageCtrlCount > 0 || StageUpdate.GetMainPlayerVC() is not { Hp: > 0 } || Wardens.Any(static warden => !warden.Fights)) return;
        _comes = false;
        _begin = new BattleState(stage).Write(isOver: false);
    }

    internal void Begin()
    {
        if (_begin is null || StageUpdate.GetMainPlayerVC() is not { } hero) return;
        float time = stage.fStageUseTime;
        StageUpdate.UnSlowStage();
        StageUpdate.BackAllBullet();
        // Whoever has fought comes anew, with nothing left of what he has done since.
        foreach (EnemyEventPoint fight in Fight.Now.Events.OfType<EnemyEventPoint>().ToArray()) fight.Withdraw();
        foreach (EnemyControllerBase called in BattleState.AllCalled.ToArray()) called.Withdraw();
        // Whoever has fallen in a ride boards it anew, where it was.
        hero.refRideBaseObj?.UnRide(false);
        foreach (WeaponStruct strike in hero.PlayerFSkills) strike.MagazineRemain = strike.MagazineRemainMax;
        new BattleState(stage).Read(_begin, isOver: false);
        stage.fStageUseTime = time;
        foreach (StageObjBase one in (StageObjBase[])[hero, .. Wardens]) one.TakeHealth(one.MaxHp, 0, 0);
        hero.Death.Protect();
    }
}
