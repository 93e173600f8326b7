namespace Varno.Battle;

/// <summary>What somebody who was away has to know of the stage as a whole.</summary>
public sealed partial class StageUpdate : ICatchesUp
{
    public void Pass(StateText state)
    {
        SwitchButtons(state.Pass(nBtnStatus));
        PassAll(listStageSecret, state, secret => (sbyte)state.Pass(secret));
        PassAll(StageRun.Current.Results, state, text => state.Pass(text ?? ""));
        StageHelper.Instance.bEnemyActive = state.Pass(StageHelper.Instance.bEnemyActive);
        Fight.Now.ExtraGravity = new(state.Pass(Fight.Now.ExtraGravity.vec3));
        _quests.Pass(state);
        Locks.Pass(state);
        PassVictory(state);
    }

    /// <summary>Who has beaten the last foe only in his own game, while his line was broken, can be hurt again, and his time runs on.</summary>
    private void PassVictory(StateText state)
    {
        (bool isWon, bool runs) = (state.Pass(VarnoBattleUtility.GlobalInvincible), state.Pass(gbAddStageUseTime));
        if (state.IsTold && !Outcome.IsKnown) (VarnoBattleUtility.GlobalInvincible, gbAddStageUseTime) = (isWon, runs);
    }

    private static void PassAll<T>(List<T> all, StateText state, Func<T?, T> pass)
    {
        int count = state.Count(all.Count);
        if (!state.IsTold)
            foreach (T one in all) pass(one);
        else
        {
            all.Clear();
            for (int i = 0; i < count; i++) all.Add(pass(default));
        }
    }

    /// <summary>A battle has taken as long for everybody as for the host. Whoever has been waited for knows it himself.</summary>
    internal void PassTime(StateText state)
    {
        float told = state.Pass(fStageUseTime);
        if (state.IsTold && !HasWaitedForHim) (fStageUseTime, _began) = (told, GameTime.RealNow - told);
    }

    /// <summary>Whoever has begun his game anew in a duel that has waited for him stands as he did. False if his last game didn't know that either.</summary>
    internal bool Recall()
    {
        if (Room.Kept is not { Stands: { Length: > 0 } own, Waited: < DuelPace.LongestWait } || SceneObject.Get<LockStep>() is not { IsPaced: false } steps) return false;
        new BattleState(this).ReadOwn(own);
        steps.Resume();
        return Fight.Now.Room.Own is not null;
    }

    /// <summary>Takes over how everything stands. The news were on their way for a moment, which is played at once.</summary>
    internal void TakeOver(string state)
    {
        StopWaiting();
        Recall();
        new BattleState(this).Read(state, isOver: false);
        Fight.Now.Room.ComeBack();
        _unstepped += StageSyncManager.Instance.HostAvgDelayTime;
        PlayOn();
        // Foes may stand around him who have come there meanwhile.
        if (gbGeneratePvePlayer && GetMainPlayerVC() is { Hp: > 0 } own) own.Death.Protect();
        // The others have built his hero with the settings of the beginning.
        (GetMainPlayerVC() as VarnoConsoleCharacter)?.UpdateSetting();
    }
}
