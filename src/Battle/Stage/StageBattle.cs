namespace Varno.Battle;

/// <summary>Answers what the rest of the game asks of a battle.</summary>
public sealed class StageBattle : IBattle
{
    public bool IsRunning => StageResManager.GetStageUpdate() is not null;
    public Transform? Player => StageUpdate.GetMainPlayerTrans();
    public bool HasBoss
    {
        get
        {
            foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
                if (foe.mEnemy?.EnemyData is { n_TYPE: 1 or 2 or 5 }) return true;
            return false;
        }
    }

    public (int Hero, int Hp, int MaxHp)? Find(string player) => StageUpdate.GetPlayerByID(player) is { } hero ? (hero.CharacterID, hero.Hp, hero.MaxHp) : null;

    public void Init() => StageSyncManager.Instance.InitStageEvents();
    public void Freeze(bool frozen) => StageUpdate.LockAllAnimator(frozen);
    public bool IsReady => StageUpdate.gbStageReady;
    public bool IsOver => StageUpdate.Running is { IsEnd: true };
    public void Rejoin() => StageUpdate.Running?.Rejoin();
    public void Welcome(string player) => Fight.Now.Room.Welcome(player);
    public void GoOnWithout(string player) => Fight.Now.Room.GoOnWithout(player, hasLeft: true);
    public void SayGoodbye() => StageUpdate.SayGoodbye();
    public void Leave() => StageResManager.GetStageUpdate()?.PauseCommonOut(false);

    /// <summary>From now on the room hears that this player is still on his way.</summary>
    public void OnChangeScene()
    {
        StageSyncManager.Instance.BeginLoading();
        VarnoBattleUtility.OnChangeScene();
    }

    public void Clear() => VarnoBattleUtility.Clear();

    public void OnSceneReady(bool isBattle)
    {
        if (isBattle) return;
        // Foes that were kept across scenes, by whatever road.
        foreach (EnemyControllerBase foe in VarnoSceneManager.FindObjectsOfTypeCustom<EnemyControllerBase>()) EngineObject.Remove(foe.SceneObject);
    }
}
